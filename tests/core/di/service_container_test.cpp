#include "core/di/registration_helper.h"

#include "core/async/race.h"

#include <QTest>

using namespace Qt::StringLiterals;

struct Store {
    explicit Store(QStringList* ended)
        : ended(ended)
    {
    }
    ~Store() { ended->append(u"store"_s); }
    QStringList* ended;
};

struct Repository {
    virtual ~Repository() = default;
};

struct FindUseCase {
    std::shared_ptr<Repository> repository;
};

struct StoredRepository : Repository {
    explicit StoredRepository(std::shared_ptr<Store> store)
        : store(std::move(store))
    {
    }
    ~StoredRepository() override { store->ended->append(u"repository"_s); }
    std::shared_ptr<Store> store;
};

struct SearchUseCase {
    QString text;
    FindUseCase find;
    std::shared_ptr<Store> store;
};

class ServiceContainerTest : public QObject {
    Q_OBJECT

    QStringList m_destroyed;

    ServiceContainer::Factory<Store> store()
    {
        return [this](ServiceContainer&) { return std::make_shared<Store>(&m_destroyed); };
    }

private Q_SLOTS:
    void init() { m_destroyed.clear(); }

    void buildsObjectsFromTheirDependencies()
    {
        ServiceContainer container;
        container.registerLazySingleton<Repository, StoredRepository>();
        container.registerLazySingleton<Store>(store());

        const auto search = container.build<SearchUseCase>(u"Anna"_s);
        QCOMPARE(search.text, u"Anna"_s);
        QCOMPARE(search.store, container.resolve<Store>());
        QCOMPARE(search.find.repository, container.resolve<Repository>());
        QVERIFY_THROWS_EXCEPTION(std::out_of_range, container.resolve<QString>());
        QVERIFY_THROWS_EXCEPTION(
            std::invalid_argument, container.registerLazySingleton<Store>(store()));
    }

    void destroysObjectsInReverseOrder()
    {
        {
            ServiceContainer container;
            container.registerLazySingleton<Repository, StoredRepository>();
            container.registerLazySingleton<Store>(
                store(), [](Store& store) { store.ended->append(u"dispose"_s); });
            container.resolve<Repository>();
        }
        QCOMPARE(m_destroyed, (QStringList{u"dispose"_s, u"repository"_s, u"store"_s}));
    }

    void buildsAgainAfterAFailure()
    {
        ServiceContainer container;
        int attempts = 0;
        container.registerLazySingleton<Store>([&](ServiceContainer& services) {
            if (++attempts == 1)
                throw std::runtime_error("disk full");
            return store()(services);
        });
        QVERIFY_THROWS_EXCEPTION(std::runtime_error, container.resolve<Store>());
        QVERIFY(container.resolve<Store>());
        container.resolve<Store>();
        QCOMPARE(attempts, 2);

        container.registerLazySingleton<Repository>(
            [](ServiceContainer& services) { return services.resolve<Repository>(); });
        QVERIFY_THROWS_EXCEPTION(std::logic_error, container.resolve<Repository>());
    }

    void registersForItsEnvironmentOnly()
    {
        ServiceContainer container;
        const RegistrationHelper first(container, Environment::prod);
        RegistrationHelper later(container);
        later.registerConstant(u"host"_s, u"test.example"_s, Environment::test);
        later.registerConstant(u"host"_s, u"example"_s, Environment::rc | Environment::prod);
        later.registerConstant(u"path"_s, u"/api"_s);
        QCOMPARE(container.resolveNamed<QString>(u"host"_s), u"example"_s);
        QCOMPARE(container.resolveNamed<QString>(u"path"_s), u"/api"_s);

        const auto neverBuilt = [](ServiceContainer&) -> Task<std::shared_ptr<Store>> {
            qFatal("built for another environment");
        };
        const Task<> refused = later.registerAwaitedSingleton<Store>(neverBuilt, Environment::test);
        QVERIFY(refused.await_ready());
        QVERIFY_THROWS_EXCEPTION(std::out_of_range, container.resolve<Store>());
    }

    void keepsTheSignedInUsersObjectsApart()
    {
        ServiceContainer container;
        container.registerLazySingleton<Repository, StoredRepository>();
        const Promise<std::shared_ptr<Store>> opened;
        const auto open = [&] {
            return container.pushAuthenticatedScope(
                RegistrationHelper(container), [opened](RegistrationHelper helper) -> Task<> {
                    co_await helper.registerAwaitedSingleton<Store>(
                        [opened](ServiceContainer&) -> Task<std::shared_ptr<Store>> {
                            co_return co_await opened;
                        });
                });
        };

        Task<> pushed = open();
        QVERIFY(!pushed.await_ready());
        QVERIFY_THROWS_EXCEPTION(std::out_of_range, container.resolve<Store>());
        opened.completeOnce(std::make_shared<Store>(&m_destroyed));
        QVERIFY(pushed.await_ready());
        QVERIFY(container.resolve<Store>());

        // An object that outlives the user can't be built from the user's objects.
        QVERIFY_THROWS_EXCEPTION(std::out_of_range, container.resolve<Repository>());

        container.dropAuthenticatedScope();
        QVERIFY(!container.hasAuthenticatedScope());
        QVERIFY_THROWS_EXCEPTION(std::out_of_range, container.resolve<Store>());
        QVERIFY_THROWS_EXCEPTION(std::logic_error, container.dropAuthenticatedScope());
    }
};

QTEST_GUILESS_MAIN(ServiceContainerTest)
#include "service_container_test.moc"
