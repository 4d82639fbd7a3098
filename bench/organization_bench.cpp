#include "fakes/contacts_session.h"
#include "fakes/scripted_services.h"
#include "feature/organization/domain/organization_edits.h"
#include "feature/organization/domain/person_numbers.h"
#include "scrolling.h"

#include <QAbstractItemModel>
#include <QQmlComponent>
#include <QQmlEngine>
#include <QQuickView>

// Shows a company of 5,000 people in 300 groups on a large screen, scrolls and changes it, and
// opens the selection of groups.

using namespace Qt::StringLiterals;

static QByteArray largeScheme()
{
    QByteArray divisions;
    for (int i = 0; i < 300; ++i) {
        QByteArray people;
        for (int person = 0; person < (i == 0 ? 500 : 15); ++person) {
            people += (person ? "," : "") + QByteArray(R"({"id":)")
                + QByteArray::number(i * 1000 + person) + R"(,"name":"Żaneta","surname":"Świątek )"
                + QByteArray::number(person) + R"(","pseudonym":"","label":""})";
        }
        const QByteArray number = QByteArray::number(i + 1);
        const QByteArray group = R"({"groupId":)" + number + R"(,"name":"Dział )" + number
            + R"(","order":1,"people":[)" + people + "]}";
        if (i % 15 == 0) {
            divisions += (i ? "]}," : "") + QByteArray(R"({"groupId":)")
                + QByteArray::number(1000 + i) + R"(,"name":"Oddział","order":1,"groups":[)"
                + group;
        } else {
            divisions += ',' + group;
        }
    }
    return R"({"id":1,"name":"Fabryka","companyId":"7","groups":[)" + divisions + "]}]}";
}

int main(int argc, char* argv[])
{
    TimedApplication application(argc, argv);
    const ContactsSession session;
    const auto http = std::make_shared<ScriptedServices>();
    const ApiHttpClient service = fakeApiHttpClient(http);
    const auto people = std::make_shared<OrganizationUserRepository>(service);
    const auto own = std::make_shared<OwnOrganization>(
        people, std::make_shared<OrganizationLogoUrlHolder>(QUrl(), session.clock), session.clock);
    const auto store = std::make_shared<OrganizationSchemeStore>(
        std::make_shared<OrganizationSchemeRepository>(service), own);
    services().substitute(own);
    services().substitute(store);
    services().substitute(std::make_shared<PersonNumbers>(people));
    http->replies = {ScriptedServices::result(
        R"({"organizationName":"Fabryka","organizationId":1,"isAdmin":true})")};
    await(own->isStillAdministrator());

    QQuickView window;
    window.engine()->addImportPath(u"qrc:/qt/qml"_s);
    window.resize(1920, 1000);
    window.setResizeMode(QQuickView::SizeRootObjectToView);
    int frames = 0;
    QObject::connect(&window, &QQuickWindow::frameSwapped, [&] { ++frames; });
    const auto measure = [&](const QString& what, int frameCount, const auto& change) {
        QElapsedTimer timer;
        timer.start();
        change();
        const int last = frames + frameCount;
        while (frames < last)
            QCoreApplication::processEvents(QEventLoop::AllEvents, 5);
        print(what, double(timer.nsecsElapsed()) / 1e6);
    };
    window.setSource(QUrl(u"qrc:/qt/qml/Orvo/Ui/PageLoader.qml"_s));
    window.show();
    while (frames < 2)
        QCoreApplication::processEvents();
    http->replies = {ScriptedServices::result(largeScheme())};
    measure(u"The board shows"_s, 2,
        [&] { window.setSource(QUrl(u"qrc:/qt/qml/Orvo/Organization/SchemeEditorPage.qml"_s)); });

    auto* board = window.rootObject()->findChild<QQuickItem*>(u"schemeBoard"_s);
    for (const char* direction : {"contentY", "contentX"}) {
        const qint64 memory = usedMegabytes();
        std::vector<double> worked;
        for (int i = 0; i < 500; ++i) {
            application.takeBusyMilliseconds();
            const double before = workedMilliseconds();
            board->setProperty(direction, i * 50);
            const double scrolled = workedMilliseconds() - before;
            QElapsedTimer frame;
            frame.start();
            while (frame.elapsed() < 16)
                QCoreApplication::processEvents(QEventLoop::AllEvents, 1);
            worked.push_back(scrolled + application.takeBusyMilliseconds());
        }
        std::ranges::sort(worked);
        print(QLatin1String(direction) + u", a frame"_s, worked[worked.size() / 2]);
        print(QLatin1String(direction) + u", 99 of 100 frames within"_s, worked[495]);
        print(QLatin1String(direction) + u", the slowest"_s, worked.back());
        QTextStream(stdout) << "Memory: " << memory << " MB before, " << usedMegabytes()
                            << " MB after\n";
    }
    board->setProperty("contentX", 0);
    board->setProperty("contentY", 0);
    measure(u"A new name shows"_s, 1, [&] {
        store->edit([](SchemeGroups& groups) {
            groups[0].groups[0].people[0].surname = u"Nowa"_s;
            return true;
        });
    });
    QQmlComponent picker(window.engine());
    picker.setData("import Orvo.Organization\nGroupPicker { title: '' }", {});
    std::unique_ptr<QObject> shown;
    measure(u"A picker shows"_s, 1, [&] {
        shown.reset(picker.create());
        auto* item = qobject_cast<QQuickItem*>(shown.get());
        item->setParentItem(window.contentItem());
        item->setSize({900, 450});
    });
}
