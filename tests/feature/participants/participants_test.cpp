#include "fakes/active_call.h"
#include "fakes/contacts_session.h"
#include "fakes/stored_messages.h"
#include "feature/participants/presentation/call_participants_cubit.h"
#include "view_under_test.h"

#include <QQmlComponent>
#include <QSignalSpy>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

static constexpr quint64 groupId = 0x1a2b;
static const Interlocutor group{u"1a2b"_s, InterlocutorType::conference};

// User 12345 is signed in. Tests set the members of the user's group conversation.
class GroupSession : public ContactsSession {
public:
    GroupSession()
    {
        ServiceContainer& all = services();
        all.registerLazySingleton<Acknowledgements, Acknowledgements>();
        all.registerLazySingleton<LocalDatabase>([this](auto&) { return database; });
        all.registerLazySingleton<MessageRepository>(
            [this](auto&) { return std::make_shared<MessageRepository>(database); });
    }

    void setMembers(const QList<ConferenceMember>& members) const
    {
        await(conferences->saveConferenceInfo({.conferenceId = group.id, .members = members}));
    }
};

// Tests the participants of groups and calls, and their removal.
class ParticipantsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void theOfferedRemovalsDependOnTheAdministrator();
    void theNoteIsSentBeforeTheRemoval();
    void theServersReplyDecidesTheResult();
    void aMemberIsRemovedByKeyboard();
    void theListClosesAfterTheUserHasLeft();
    void strangersInACallHaveTheirNameFromTheRoom();
};

static ParticipantRow rowAt(ParticipantsCubit& cubit, int row)
{
    return cubit.rows()->index(row, 0).data(ParticipantRowsModel::ItemRole).value<ParticipantRow>();
}

void ParticipantsTest::theOfferedRemovalsDependOnTheAdministrator()
{
    const GroupSession session;
    session.directory->setOwnName(u"Anna Łęcka"_s); // shown even if the public directory fails
    session.setList({.contacts = {ContactsSession::person(1, u"Jan Zieliński"_s, {})}});
    GroupParticipantsCubit cubit;
    cubit.start(group);

    using enum ParticipantRemovalKind::Type;
    const struct {
        const char* name;
        QList<ConferenceMember> members;
        QStringList marks; // "*" marks an administrator
        QList<ParticipantRemovalKind::Type> offers;
    } cases[]{
        {"the user", {{12345, true}, {1, false}, {2, false}},
            {u"Anna Łęcka*"_s, u"Jan Zieliński"_s, u"2"_s},
            {UserAdminRemoveGroup, UserAdminRemoveParticipant, UserAdminRemoveParticipant}},
        {"another", {{12345, false}, {1, true}, {2, false}},
            {u"Anna Łęcka"_s, u"Jan Zieliński*"_s, u"2"_s}, {UserSelfRemove, None, None}},
        {"several", {{12345, true}, {1, true}}, {u"Anna Łęcka"_s, u"Jan Zieliński"_s},
            {None, None}},
        {"nobody", {{12345, false}, {1, false}}, {u"Anna Łęcka"_s, u"Jan Zieliński"_s},
            {UserSelfRemove, None}},
        {"the user, alone", {{12345, true}}, {u"Anna Łęcka*"_s}, {UserAdminRemoveGroup}},
        {"nobody, alone", {{12345, false}}, {u"Anna Łęcka"_s}, {UserSelfRemove}},
    };
    for (const auto& [name, members, marks, offers] : cases) {
        session.setMembers(members);
        QStringList shownMarks;
        QList<ParticipantRemovalKind::Type> shownOffers;
        const auto read = [&] {
            shownMarks.clear();
            shownOffers.clear();
            for (int row = 0; row < cubit.rows()->rowCount(); ++row) {
                const ParticipantRow item = rowAt(cubit, row);
                shownMarks.append(item.name + (item.isAdmin ? u"*"_s : QString()));
                shownOffers.append(item.removal);
            }
            return shownMarks == marks && shownOffers == offers;
        };
        QVERIFY2(waitUntil(read), name);
    }
}

// Returns whether the task has succeeded, or null while it is running.
static std::optional<bool> outcomeOf(Task<ApiResult<>>& task)
{
    return task.await_ready() ? std::optional(task.await_resume().has_value()) : std::nullopt;
}

template <class Packet>
static const Packet* last(const GroupSession& session)
{
    return std::get_if<Packet>(&session.client->sent.back());
}

void ParticipantsTest::theNoteIsSentBeforeTheRemoval()
{
    const GroupSession session;
    const auto leave = [] {
        return services().build<RemoveParticipantUseCase>()(
            {group, ParticipantRemovalKind::UserSelfRemove, {}}, u"Anna has left."_s);
    };
    auto unanswered = leave();
    const auto* note = last<CliConferenceTextGenericPacket>(session);
    QVERIFY(note);
    QCOMPARE(note->text, u"Anna has left.");
    QCOMPARE(note->conferenceId, groupId);
    session.advanceWithoutReplies(5s);
    QCOMPARE(outcomeOf(unanswered), false);
    QCOMPARE(session.client->sent.size(), 1u);

    // A member who can't write can still leave.
    auto refused = leave();
    note = last<CliConferenceTextGenericPacket>(session);
    session.client->receive(QVServerErrorMessage{.messageSeq = note->seqNumber});
    QVERIFY(last<LeaveConferencePacket>(session));
    session.advanceWithoutReplies(2999ms);
    QVERIFY(!outcomeOf(refused));
    session.advanceWithoutReplies(1ms);
    QCOMPARE(outcomeOf(refused), true);

    // If the connection is dead or lost, a missing reply isn't a success.
    auto dead = leave();
    note = last<CliConferenceTextGenericPacket>(session);
    session.client->receive(QVServerErrorMessage{.messageSeq = note->seqNumber});
    session.clock->advance(3s);
    session.client->set(QVPingPongState::pongTimeout);
    QCOMPARE(outcomeOf(dead), false);
    session.client->set(QVPingPongState::pongReceived);
    auto lost = leave();
    note = last<CliConferenceTextGenericPacket>(session);
    session.client->receive(
        QVServerAcknowledgeMessage{.ackType = QVAcknowledgeType::ackTypeConferenceMessage,
            .seqNumber = note->seqNumber,
            .timestamp = session.clock->now(),
            .messageId = 7,
            .conversationId = 8});
    QTRY_VERIFY(last<LeaveConferencePacket>(session));
    session.client->reconnectNow();
    session.clock->advance(3s);
    QCOMPARE(outcomeOf(lost), false);
    const auto stored = await(loadStoredMessages(services().resolve<LocalDatabase>(), group));
    QCOMPARE(stored.size(), 1u);
    QCOMPARE(chatMessage(stored[0]).text, u"Anna has left.");
}

void ParticipantsTest::theServersReplyDecidesTheResult()
{
    const GroupSession session;
    session.setList(
        {.contacts = {{.kind = ContactKind::conference,
             .attributes = {{.kind = ContactAttributeKind::conferenceId, .value = group.id}}}}});
    using enum ParticipantRemovalKind::Type;
    const struct {
        ParticipantRemovalKind::Type kind;
        ServerPacket other; // doesn't end the removal: for another group, or irrelevant
        ServerPacket success;
    } cases[]{
        {UserSelfRemove, QVServerKickedFromConferenceMessage{groupId},
            QVServerContactListChangedMessage{}},
        {UserAdminRemoveParticipant, QVServerKickedFromConferenceMessage{1},
            QVServerKickedFromConferenceMessage{groupId}},
        {UserAdminRemoveGroup, QVServerConferenceClosedMessage{1},
            QVServerConferenceClosedMessage{groupId}},
    };
    for (const auto& [kind, other, success] : cases) {
        quint32 number = 0;
        const auto begin = [&, kind = kind] {
            auto task
                = services().build<RemoveParticipantUseCase>()({group, kind, u"67890"_s}, u"-"_s);
            number = last<CliConferenceTextGenericPacket>(session)->seqNumber;
            session.client->receive(QVServerErrorMessage{.messageSeq = number});
            ++number; // the sequence number of the removal itself
            return task;
        };
        auto done = begin();
        session.client->receive(other);
        session.client->receive(QVServerConferenceErrorMessage{.errorMessageSequence = number + 1});
        QVERIFY(!outcomeOf(done));
        session.client->receive(success);
        QCOMPARE(outcomeOf(done), true);

        auto refused = begin();
        session.client->receive(QVServerConferenceErrorMessage{.errorMessageSequence = number});
        QCOMPARE(outcomeOf(refused), false);

        auto unanswered = begin();
        session.advanceWithoutReplies(5s);
        QCOMPARE(outcomeOf(unanswered), false);

        auto late = begin(); // delayed by a long text on a slow connection
        session.clock->advance(20s);
        QVERIFY(!outcomeOf(late));
        session.client->receive(success);
        QCOMPARE(outcomeOf(late), true);
        session.client->set(QVPingPongState::pongReceived);
    }
}

// The participants dialog. `closings` records its requests to be closed.
class DialogUnderTest : public ViewUnderTest {
public:
    DialogUnderTest()
        : ViewUnderTest(QUrl(u"qrc:/qt/qml/Orvo/Participants/GroupParticipantsDialog.qml"_s),
              {{u"interlocutor"_s, QVariant::fromValue(group)}})
    {
        closings.emplace(navigatorOf(qmlEngine(root())), SIGNAL(closeRequested(QQuickItem*)));
    }

    void focusList() const
    {
        root()->findChild<QQuickItem*>(u"participants"_s)->forceActiveFocus(Qt::TabFocusReason);
    }

    void press(Qt::Key key) const { QTest::keyClick(root()->window(), key); }

    std::optional<QSignalSpy> closings;
};

void ParticipantsTest::aMemberIsRemovedByKeyboard()
{
    const GroupSession session;
    session.setMembers({{12345, true}, {67890, false}});
    DialogUnderTest view;
    QVERIFY(view.isShown());
    QTRY_VERIFY(view.find(u"67890"_s));
    QVERIFY(view.find(u"(2)"_s));

    view.focusList();
    view.press(Qt::Key_Down);
    view.press(Qt::Key_Delete);
    QTRY_VERIFY(view.findInPopup(u"Remove participant from group"_s));
    view.press(Qt::Key_Backtab); // moves the focus from "No" to "Yes, remove"
    view.press(Qt::Key_Return);
    const auto* note = last<CliConferenceTextGenericPacket>(session);
    QVERIFY(note);
    // The note contains the user's number while the name isn't known.
    QCOMPARE(note->text, u"The administrator 12345 has removed the user 67890 from the group.");
    session.client->receive(QVServerErrorMessage{.messageSeq = note->seqNumber});
    const auto* removal = last<KickFromConferencePacket>(session);
    QVERIFY(removal);
    QCOMPARE(removal->memberNumber, 67890u);
    session.client->receive(QVServerKickedFromConferenceMessage{groupId});
    QTRY_VERIFY(view.findInPopup(u"Participant has been removed from group."_s));
    view.press(Qt::Key_Escape);
    QTRY_VERIFY(!view.isPopupOpen());
    QVERIFY(view.closings->isEmpty());
}

void ParticipantsTest::theListClosesAfterTheUserHasLeft()
{
    const GroupSession session;
    session.setMembers({{12345, false}, {67890, true}});
    DialogUnderTest view;
    QVERIFY(view.isShown());
    QTRY_VERIFY(view.find(u"67890"_s));
    const auto leave = [&] {
        view.focusList();
        view.press(Qt::Key_Home); // shows the focus frame
        view.press(Qt::Key_Return);
        QTRY_VERIFY(view.findInPopup(u"Leaving the group"_s));
        view.press(Qt::Key_Backtab);
        view.press(Qt::Key_Return);
    };
    leave();
    view.press(Qt::Key_Escape); // can't cancel the removal
    session.advanceWithoutReplies(5s);
    QTRY_VERIFY(view.findInPopup(u"An error occurred while removing the user.\nYou have probably "
                                 "been removed from the group or group is closed."_s));
    view.press(Qt::Key_Escape);
    QTRY_VERIFY(!view.isPopupOpen());
    QVERIFY(view.closings->isEmpty());

    leave();
    const auto* note = last<CliConferenceTextGenericPacket>(session);
    session.client->receive(QVServerErrorMessage{.messageSeq = note->seqNumber});
    session.advanceWithoutReplies(3s);
    QTRY_VERIFY(view.findInPopup(u"The user has left the group."_s));
    QVERIFY(view.closings->isEmpty());
    QCoreApplication::processEvents();
    view.press(Qt::Key_Return); // presses the close button
    QTRY_COMPARE(view.closings->size(), 1);
}

void ParticipantsTest::strangersInACallHaveTheirNameFromTheRoom()
{
    const ActiveCall call;
    const GroupSession session;
    session.setList({.contacts = {ContactsSession::person(1, u"Jan Zieliński"_s, {})}});
    const auto person = [](const QString& number, const QString& name) {
        return CallParticipant{.sid = number, .number = number, .name = name};
    };
    CallParticipantsCubit cubit;
    QSignalSpy end(&cubit, &CallParticipantsCubit::callEnded);
    const auto names = [&] {
        QStringList shown;
        for (int row = 0; row < cubit.rows()->rowCount(); ++row)
            shown.append(rowAt(cubit, row).name);
        return shown;
    };
    call.room().show({person(u"12345"_s, u"Anna"_s),
        {person(u"1"_s, u"Janek"_s), person(u"2"_s, u"Zofia"_s), person(u"3"_s, {})}});
    QCOMPARE(names(), (QStringList{u"12345"_s, u"Jan Zieliński"_s, u"Zofia"_s, u"3"_s}));
    call.room().show({person(u"12345"_s, u"Anna"_s), {person(u"2"_s, u"Zofia"_s)}});
    QCOMPARE(names(), (QStringList{u"12345"_s, u"Zofia"_s}));
    call.room().end();
    QTRY_COMPARE(end.size(), 1);
}

QTEST_MAIN(ParticipantsTest)
#include "participants_test.moc"
