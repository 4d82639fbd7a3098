#include "fakes/packages_session.h"
#include "feature/packages/presentation/packages_cubit.h"
#include "timing.h"

#include <QGuiApplication>
#include <QQmlEngine>
#include <QQuickItem>
#include <QQuickView>

// Shows 10 packages with 20 benefits each, and changes the period of their prices.

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

static QByteArray tenPackages()
{
    QByteArrayList benefits;
    for (int i = 0; i < 20; ++i)
        benefits += "\"Something that is <bold>worth its price</bold> for most companies\"";
    const QByteArray regular = R"("price_brutto": "123,00", "price_netto": "100,00")";
    const QByteArray discounted = regular + R"(, "discount_price_brutto": "110,00",
        "historical_low_brutto": "110,00", "discount_price_netto": "90,00",
        "historical_low_netto": "90,00", "discount_percent": 10)";
    QByteArrayList packages;
    for (int i = 0; i < 10; ++i) {
        packages += "{\"id\": \"" + QByteArray::number(i) + "\", \"name\": \"Package\","
            + "\"max_accounts\": 50, \"properties\": [], \"benefits\": [" + benefits.join(',')
            + "], \"info_month\": {" + regular + "}, \"info_year\": {" + discounted + "}}";
    }
    return PackagesSession::packages(
        R"("id": "0", "registered_accounts": 12, "unused_accounts": 3)", packages.join(','));
}

int main(int argc, char* argv[])
{
    const QGuiApplication application(argc, argv);
    const PackagesSession session;
    session.http->answer(u"virdanSubscriptionsInfo"_s, tenPackages());
    QQuickView window;
    window.engine()->addImportPath(u"qrc:/qt/qml"_s);
    window.setResizeMode(QQuickView::SizeRootObjectToView);
    window.resize(1280, 720);
    window.show();
    int frames = 0;
    QObject::connect(&window, &QQuickWindow::afterFrameEnd, [&] { ++frames; });
    const auto untilFrame = [&](const auto& change) {
        return elapsedMilliseconds([&] {
            const int before = frames;
            change();
            while (frames == before)
                QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
        });
    };

    for (const auto& opening : {u"The page shows, the first time"_s, u"And later"_s}) {
        const auto reply = std::make_shared<Promise<std::optional<QString>>>();
        session.authorization->pending = reply;
        window.setSource({});
        untilFrame(
            [&] { window.setSource(QUrl(u"qrc:/qt/qml/Orvo/Packages/PackagesPage.qml"_s)); });
        session.authorization->pending = {};
        print(opening, untilFrame([&] { reply->completeOnce(u"token"_s); }));
    }

    auto* cubit = window.rootObject()->property("cubit").value<PackagesCubit*>();
    double slowest = 0;
    while (cubit->otherPlans()->rowCount() < 9)
        slowest = std::max(slowest, untilFrame([&] { session.clock->advance(10ms); }));
    print(u"Each other package, at most"_s, slowest);
    std::vector<double> switches;
    for (int i = 0; i < 50; ++i)
        switches.push_back(untilFrame([&] { cubit->togglePlanType(); }));
    std::ranges::sort(switches);
    print(u"Another period"_s, switches[switches.size() / 2]);
    print(u"Another period, the slowest of 50"_s, switches.back());
}
