#include "core/async/clock.h"
#include "core/di/service_container.h"
#include "core/ui/lists/keyed_list_model.h"
#include "timing.h"

#include <QDateTime>
#include <QGuiApplication>
#include <QQmlEngine>
#include <QQuickItem>
#include <QQuickView>
#include <QTextStream>

#include <random>

// Shows a list of 5,000 conversations, changes it and scrolls it.

using namespace Qt::StringLiterals;

struct Entry {
    Q_GADGET
    Q_PROPERTY(QString name MEMBER name)
    Q_PROPERTY(QString message MEMBER message)
    Q_PROPERTY(QDateTime time MEMBER time)

public:
    int id;
    QString name;
    QString message;
    QDateTime time;

    bool operator==(const Entry&) const = default;
};

using Entries = std::vector<Entry>;
using EntriesModel = KeyedListModel<Entry, &Entry::id>;

static Entries entries()
{
    Entries result;
    const QDateTime now = QDateTime::currentDateTime();
    for (int i = 0; i < 5000; ++i)
        result.push_back({i, u"Anna Nowak-Kowalska %1"_s.arg(i),
            u"See you tomorrow at ten in the office, room %1"_s.arg(i), now.addSecs(-3600 * i)});
    return result;
}

int main(int argc, char* argv[])
{
    const QGuiApplication application(argc, argv);
    services().registerLazySingleton<Clock>(
        [](ServiceContainer&) { return std::make_shared<SystemClock>(); });

    EntriesModel model;
    QQuickView window;
    window.engine()->addImportPath(u"qrc:/qt/qml"_s);
    window.setInitialProperties({{u"model"_s, QVariant::fromValue(&model)}});
    window.setSource(QUrl(u"qrc:/LongList.qml"_s));
    window.show();
    QQuickItem* list = window.rootObject();
    const auto show = [&](Entries next) {
        model.setItems(std::move(next));
        QMetaObject::invokeMethod(list, "forceLayout");
    };

    const Entries all = entries();
    print(u"First contents"_s, elapsedMilliseconds([&] { show(all); }));

    Entries changed = all;
    std::ranges::rotate(changed, changed.end() - 1);
    print(u"Last entry to the top"_s, elapsedMilliseconds([&] { show(changed); }));

    std::ranges::shuffle(changed, std::mt19937(1));
    print(u"Another order"_s, elapsedMilliseconds([&] { show(changed); }));

    std::vector<double> pages;
    for (int page = 1; page < 100; ++page)
        pages.push_back(elapsedMilliseconds([&] { list->setProperty("contentY", page * 720); }));
    std::ranges::sort(pages);
    print(u"A page further"_s, pages[pages.size() / 2]);
    print(u"The slowest page"_s, pages.back());
    services().clear();
}

#include "list_bench.moc"
