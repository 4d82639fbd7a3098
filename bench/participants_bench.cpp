#include "fakes/contacts_session.h"
#include "timing.h"

#include <QAbstractItemModel>
#include <QGuiApplication>
#include <QQmlEngine>
#include <QQuickItem>
#include <QQuickView>

// Shows the 500 participants of a group conversation among 5,000 contacts, and changes one
// presence.

using namespace Qt::StringLiterals;

static constexpr quint32 firstNumber = 100'000;

static void fill(const ContactsSession& session)
{
    ContactList list;
    for (int i = 0; i < 5000; ++i)
        list.contacts.push_back(
            ContactsSession::person(firstNumber + i, u"Żaneta Świątek %1"_s.arg(i), {}));
    session.setList(std::move(list));
    ConferenceInfo info{.conferenceId = u"1a2b"_s, .members = {{12345, true}}};
    for (quint32 i = 0; i < 499; ++i)
        info.members.append({firstNumber + i * 10, false});
    await(session.conferences->saveConferenceInfo(info));
}

int main(int argc, char* argv[])
{
    const QGuiApplication application(argc, argv);
    const ContactsSession session;
    fill(session);
    QQuickView window;
    window.engine()->addImportPath(u"qrc:/qt/qml"_s);
    window.resize(1280, 720);
    window.setSource(QUrl(u"qrc:/qt/qml/Orvo/Contacts/ContactsPanel.qml"_s)); // part of the window
    window.show();
    while (!window.isExposed())
        QCoreApplication::processEvents();

    int shown = 0; // rows in the newest frame
    QObject::connect(&window, &QQuickWindow::afterAnimating, [&] {
        const auto* list = window.rootObject()
            ? window.rootObject()->findChild<QQuickItem*>(u"participants"_s)
            : nullptr;
        shown = list ? list->property("count").toInt() : 0;
    });
    window.setInitialProperties({{u"interlocutor"_s,
        QVariant::fromValue(Interlocutor{u"1a2b"_s, InterlocutorType::conference})}});
    for (const auto& opening : {u"The list shows, the first time"_s, u"And later"_s}) {
        window.setSource({});
        shown = 0;
        print(opening, elapsedMilliseconds([&] {
            window.setSource(QUrl(u"qrc:/qt/qml/Orvo/Participants/GroupParticipantsDialog.qml"_s));
            while (shown != 500)
                QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
        }));
    }

    int changedRows = 0;
    const auto* rows = window.rootObject()
                           ->property("cubit")
                           .value<QObject*>()
                           ->property("rows")
                           .value<QAbstractItemModel*>();
    QObject::connect(rows, &QAbstractItemModel::dataChanged, [&] { ++changedRows; });
    const double before = workedMilliseconds();
    session.directory->setPresence(
        QString::number(firstNumber), {.status = PresenceStatus::available});
    for (int i = 0; i < 20; ++i)
        QCoreApplication::processEvents(QEventLoop::AllEvents, 1);
    print(u"One presence"_s, workedMilliseconds() - before);
    QTextStream(stdout) << "Other rows changed by it: " << changedRows << '\n';
}
