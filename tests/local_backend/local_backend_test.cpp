#include "device.h"
#include "feature/conversations/infrastructure/rest_conversation_history.h"

#include <QBuffer>
#include <QImage>
#include <QRandomGenerator>
#include <QSignalSpy>

using namespace Qt::StringLiterals;

class LocalBackendTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void loginsAreAcceptedOrRefused();
    void textsReachEveryDevice();
    void aRepeatedTextIsStoredOnce();
    void aTextCanArriveAfterTheNextLogin();
    void textsWaitForTheirReceiver();
    void usersSeePresenceAndReadMarks();
    void historiesAreReadInPagesAndRemoved();
    void membersOfConferencesChange();
    void membersLeaveAndAreRemoved();
    void newDevicesNeedACode();
    void accountsMoveIntoACompany();
    void onlyTheReceiverAnswersAnInvitation();
    void contactsSeeChangedPhotos();
    void filesAreUploadedAndDownloaded();
    void callsAreAnnouncedOnAllDevices();
    void aCallStaysOpenForReconnectingParticipants();
    void linksHavePreviews();
    void testsCanInjectFaults();
    void damagedPacketsDontStopTheBackEnd();
};

static const QList<QVTextMessageClass> msg{QVTextMessageClass::messageClassMsg};

void LocalBackendTest::loginsAreAcceptedOrRefused()
{
    const LocalBackend backend;
    Device anna(backend, 12345);
    QCOMPARE(anna.next<QVLoginOkMessage>().qvNumber, 12345u);
    const auto token = anna.next<QVAccessTokenMessage>().accessToken.toLatin1();
    const auto organization = u"/web/api/ravn/v1/user/organization"_s;
    QCOMPARE(call(backend, organization, "GET", {}, "IMToken " + token).http, 200);
    QCOMPARE(call(backend, organization, "GET", {}, "IMToken ").http, 401);

    for (quint32 reason = 1; reason <= 13; ++reason) {
        Device refused(backend, 20000 + reason);
        QCOMPARE(quint32(refused.next<QVLoginFailedGenericMessage>().reason), reason);
    }
    QCOMPARE(Device(backend, 20014).next<QVLoginFailedGenericMessage>().reason,
        QVLoginFailureReason::loginFailedUnknown);
    QCOMPARE(Device(backend, 1).next<QVLoginFailureMessage>().reason,
        QVLoginFailureReason::loginFailedReasonPassword);
}

void LocalBackendTest::textsReachEveryDevice()
{
    const LocalBackend backend;
    Device phone(backend, 12345);
    Device desktop(backend, 12345);
    Device jan(backend, 67890);
    jan.next<QVAccessTokenMessage>();
    desktop.next<QVAccessTokenMessage>();

    phone.send(CliTextGenericPacket{Device::userId(67890), 7, msg, u"cześć"_s});
    const auto ack = phone.next<QVServerAcknowledgeMessage>();
    QCOMPARE(ack.seqNumber, 7u);
    const auto received = jan.next<QVServerTextMessage>();
    QCOMPARE(received.text, u"cześć");
    QCOMPARE(received.sender, Device::userId(12345));
    QCOMPARE(received.messageId, ack.messageId);
    QCOMPARE(received.conversationId, ack.conversationId);
    QCOMPARE(desktop.next<QVServerForwardedTextMessage>().messageId, ack.messageId);

    const QList<QString> links{u"https://example.com/Orvo_(bird)"_s, u"www.example.com"_s};
    phone.send(CliTextGenericPacket{
        Device::userId(67890), 8, msg, u"(%1), or %2. Or %1!"_s.arg(links[0], links[1])});
    const auto contents = [](const auto& packet) {
        QList<QString> found;
        for (const auto& attachment : packet.attachments)
            found.append(attachment.content);
        return found;
    };
    QCOMPARE(contents(phone.next<QVServerAcknowledgeMessage>()), links);
    QCOMPARE(contents(jan.next<QVServerTextMessage>()), links);
    QCOMPARE(contents(desktop.next<QVServerForwardedTextMessage>()), links);

    jan.send(CliConferenceTextGenericPacket{0, msg, 0x1a2b, u"all"_s});
    QCOMPARE(phone.next<QVServerConferenceTextMessage>().conferenceId, 0x1a2bu);
    QCOMPARE(desktop.next<QVServerConferenceTextMessage>().text, u"all");

    jan.send(CliTextGenericPacket{Device::userId(22222), 1, msg, u"stranger"_s});
    const auto error = jan.next<QVServerErrorMessage>();
    QCOMPARE(error.errorType, ServerErrorType::violatedBilateralAcquaintance);
    QCOMPARE(error.messageSeq, 1u);
}

void LocalBackendTest::aRepeatedTextIsStoredOnce()
{
    LocalBackend backend;
    Device anna(backend, 12345);
    Device jan(backend, 67890);
    const CliTextGenericPacket text{Device::userId(67890), 3, msg, u"once"_s};
    backend.control("packets", {{u"type"_s, 135}}); // drops the acknowledgement
    anna.send(text);
    const auto received = jan.next<QVServerTextMessage>();
    anna.send(text);
    QCOMPARE(anna.next<QVServerAcknowledgeMessage>().messageId, received.messageId);
    QCOMPARE(jan.countUntilPong<QVServerTextMessage>(), 0);

    anna.send(CliTextGenericPacket{text.receiver, 4, msg, text.text});
    QVERIFY(anna.next<QVServerAcknowledgeMessage>().messageId > received.messageId);
}

void LocalBackendTest::aTextCanArriveAfterTheNextLogin()
{
    LocalBackend backend;
    {
        Device anna(backend, 12345);
        anna.next<QVAccessTokenMessage>();
        backend.control("late", {{u"type"_s, 125}});
        anna.send(CliTextGenericPacket{Device::userId(67890), 3, msg, u"late"_s});
        QCOMPARE(anna.countUntilPong<QVServerAcknowledgeMessage>(), 0);
    }
    Device anna(backend, 12345);
    anna.next<QVAccessTokenMessage>();
    QCOMPARE(anna.next<QVServerForwardedTextMessage>().text, u"late"_s);
}

void LocalBackendTest::textsWaitForTheirReceiver()
{
    LocalBackend backend;
    {
        Device anna(backend, 12345);
        anna.next<QVAccessTokenMessage>();
        anna.send(CliTextGenericPacket{Device::userId(67890), 0, msg, u"one"_s});
        anna.next<QVServerAcknowledgeMessage>();
    }
    backend.stop();
    backend.start();

    quint64 messageId = 0;
    {
        Device jan(backend, 67890);
        const auto waiting = jan.next<QVServerTextMessage>();
        QCOMPARE(waiting.text, u"one");
        QVERIFY(waiting.classFlags.contains(QVTextMessageClass::messageClassQueued));
        messageId = waiting.messageId;
        jan.next<QVAccessTokenMessage>();
        jan.send(CliAckGenericPacket{QVAcknowledgeType::ackTypeTextMessage, waiting.seqNumber});
        jan.send(PingPacket());
        jan.next<QVPongMessage>();
    }
    Device again(backend, 67890, messageId - 1); // an installation that lacks the text
    QCOMPARE(again.next<QVServerTextMessage>().messageId, messageId);
    Device upToDate(backend, 67890, messageId);
    QCOMPARE(upToDate.countUntilPong<QVServerTextMessage>(), 0);
    Device writer(backend, 12345, messageId - 1); // the sender's own texts are sent, too
    QCOMPARE(writer.countUntilPong<QVServerForwardedTextMessage>(), 1);
}

void LocalBackendTest::usersSeePresenceAndReadMarks()
{
    const LocalBackend backend;
    Device anna(backend, 12345);
    // The presence of Anna's contacts arrives first, then Anna's own.
    while (anna.next<QVServerNotifyMessage>().qvNumber != 12345) { }
    Device jan(backend, 67890);
    const auto online = anna.next<QVServerNotifyMessage>();
    QCOMPARE(online.qvNumber, 67890u);
    QCOMPARE(online.status, QVUserStatus::statusAvail);

    jan.send(
        StatusChangePacket{QVUserStatus::statusDnd, StatusDescriptionFlag::descr, u"zajęty"_s});
    const auto busy = anna.next<QVServerNotifyMessage>();
    QCOMPARE(busy.status, QVUserStatus::statusDnd);
    QCOMPARE(busy.description, u"zajęty");

    Device secondJan(backend, 67890);
    QCOMPARE(anna.next<QVServerNotifyMessage>().status, QVUserStatus::statusDnd);
    jan.send(CliMessageReadPacket{QVAcknowledgeType::ackTypeTextMessage, u"1000000000000001"_s,
        {.userId = Device::userId(12345)}});
    const auto read = anna.next<QVServerMessageReadMessage>();
    QCOMPARE(read.reader, Device::userId(67890));
    QCOMPARE(read.interlocutor.userId, Device::userId(67890));
    QCOMPARE(secondJan.next<QVServerForwardedMessageReadMessage>().interlocutor.userId,
        Device::userId(12345));

    secondJan.socket.close();
    jan.socket.close();
    QCOMPARE(anna.next<QVServerNotifyMessage>().status, QVUserStatus::statusNotAvail);

    anna.send(PublicDirectoryRequestPacket());
    const auto profile = anna.next<QVPublicDirectoryReplyMessage>();
    QCOMPARE(profile.lastName, u"Łęcka");
    QCOMPARE(profile.city, u"Łódź");

    Device laterAnna(backend, 12345);
    QCOMPARE(laterAnna.next<QVServerMessageReadMessage>().reader, Device::userId(67890));
    Device laterJan(backend, 67890, {}, u"orvo"_s, u"another device"_s);
    QCOMPARE(laterJan.next<QVServerForwardedMessageReadMessage>().messageId, u"1000000000000001");
}

void LocalBackendTest::historiesAreReadInPagesAndRemoved()
{
    const LocalBackend backend;
    const auto historyOf = [&](Device& device, quint32 number) {
        const auto service
            = [&, token = device.next<QVAccessTokenMessage>().accessToken](const QString& folder) {
                  return fakeApiHttpClient(std::make_shared<NetworkTransport>(),
                      ApiHeader::authorization, token, u"http://"_s + backend.address() + folder);
              };
        return std::shared_ptr<ConversationHistoryRepository>(
            std::make_shared<RestConversationHistory>(
                number, service(u"/conversations"_s), service(u"/lastConversations"_s)));
    };
    Device anna(backend, 12345);
    Device jan(backend, 67890);
    const auto annas = historyOf(anna, 12345);
    const auto jans = historyOf(jan, 67890);
    for (quint32 i = 0; i < 45; ++i)
        anna.send(CliTextGenericPacket{Device::userId(67890), i, msg, u"<b>%1</b>"_s.arg(i)});
    anna.send(CliConferenceTextGenericPacket{45, msg, 0x1a2b, u"for\u00a0all"_s});
    const auto waitForAck = [&](quint32 number) {
        while (anna.next<QVServerAcknowledgeMessage>().seqNumber != number) { }
    };
    waitForAck(45);

    const Interlocutor person{u"67890"_s, InterlocutorType::user};
    const auto textsOf = [](const LastMessagesResult& page) {
        QStringList texts;
        for (const auto& message : page.messages)
            texts.append(chatMessage(message).text);
        return QPair(texts.value(0), int(texts.size()));
    };
    const auto newest = await(annas->fetchLastMessages(person)).value();
    QCOMPARE(textsOf(newest), (QPair(u"<b>25</b>"_s, 20)));
    const auto older = await(annas->fetchLastMessages(person, newest.oldest)).value();
    QCOMPARE(textsOf(older), (QPair(u"<b>5</b>"_s, 20)));
    const auto oldest = await(annas->fetchLastMessages(person, older.oldest)).value();
    QCOMPARE(textsOf(oldest), (QPair(u"<b>0</b>"_s, 5)));
    const auto newer
        = await(annas->fetchLastMessages(person, oldest.newest, HistoryDirection::newer));
    QCOMPARE(newer.value(), older);

    const auto found = await(annas->searchMessages(u"<B>1"_s, {})).value();
    QCOMPARE(found.size(), 11);
    QCOMPARE(found.first().content, u"<b>19</b>"_s);
    QCOMPARE(found.last().interlocutor, person);
    QCOMPARE(await(jans->searchMessages(u"FOR ALL"_s, {})).value().size(), 1);
    const auto today = QDate::currentDate();
    const HistoryTimespan past{.end = QDateTime(today.addDays(-1), QTime(23, 59, 59))};
    QCOMPARE(await(annas->searchMessages(u"ALL"_s, past)).value().size(), 0);
    QCOMPARE(await(annas->fetchConversationSummaries(past)).value().size(), 0);
    const auto summaries
        = await(annas->fetchConversationSummaries({.begin = today.startOfDay()})).value();
    QCOMPARE(summaries.size(), 2);
    QCOMPARE(summaries[1].contentPreview, u"<b>0</b>"_s);

    const auto conversations = await(annas->fetchRemoteLastConversations()).value();
    QCOMPARE(conversations.size(), 2);
    QCOMPARE(
        conversations[0].interlocutor, (Interlocutor{u"1a2b"_s, InterlocutorType::conference}));
    QCOMPARE(conversations[1].conversationId, newest.newest->conversationId);
    Device piotr(backend, 22222); // not in the group
    const auto group = conversations[0].interlocutor;
    QVERIFY(await(jans->fetchLastMessages(group)).value().newest);
    QVERIFY(!await(historyOf(piotr, 22222)->fetchLastMessages(group)).value().newest);

    QVERIFY(await(annas->removeLastConversationEntry(person)));
    QVERIFY(await(annas->removeConversationHistory(person)));
    QCOMPARE(await(annas->fetchRemoteLastConversations()).value().size(), 1);
    QVERIFY(!await(annas->fetchLastMessages(person)).value().newest);
    QCOMPARE(await(jans->fetchRemoteLastConversations()).value().size(), 2);
    anna.send(CliTextGenericPacket{Device::userId(67890), 46, msg, u"again"_s});
    waitForAck(46);
    QCOMPARE(textsOf(await(annas->fetchLastMessages(person)).value()), (QPair(u"again"_s, 1)));
    anna.send(CliTextGenericPacket{Device::userId(67890), 47, msg, u"http://a.pl/b.jpg"_s});
    waitForAck(47);
    const auto last = await(annas->fetchLastMessages(person)).value().messages.last();
    QCOMPARE(chatMessage(last).attachments,
        (QList<MessageAttachment>{{u"http://a.pl/b.jpg"_s, PeekType::image}}));
    QCOMPARE(await(annas->fetchRemoteLastConversations()).value().size(), 2);
}

void LocalBackendTest::membersOfConferencesChange()
{
    LocalBackend backend;
    Device anna(backend, 12345);
    anna.countUntilPong<QVPongMessage>();
    backend.control(
        "members", {{u"conference"_s, u"1a2b"_s}, {u"members"_s, QJsonArray{12345, 67890, 22222}}});
    const auto joined = anna.next<QVServerConferenceMembershipMessage>();
    QCOMPARE(joined.conferenceId, 0x1a2bu);
    QCOMPARE(joined.userId, Device::userId(22222));
    anna.send(ConferenceFullStateRequestPacket{.conferenceId = 0x1a2b, .seqNumber = 9});
    const auto info = anna.next<QVServerConferenceInfoMessage>();
    QCOMPARE(info.users.size(), 3);
    QVERIFY(info.infoVersion >= joined.version);
}

void LocalBackendTest::membersLeaveAndAreRemoved()
{
    static constexpr quint64 team = 0x1a2b;
    const LocalBackend backend;
    Device anna(backend, 12345); // the administrator
    Device jan(backend, 67890);
    Device ewa(backend, 11111);
    Device piotr(backend, 22222); // not in the group
    for (Device* device : {&anna, &jan, &ewa, &piotr})
        device->countUntilPong<QVPongMessage>();

    const auto isRefused = [&](Device& device, const ClientPacket& packet) {
        device.packets.clear();
        device.send(packet);
        return device.countUntilPong<QVServerConferenceErrorMessage>() == 1;
    };
    QVERIFY(isRefused(jan, KickFromConferencePacket{team, 1, 11111, u"no"_s}));
    QVERIFY(isRefused(jan, CloseConferencePacket{team, 2}));
    QVERIFY(isRefused(piotr, LeaveConferencePacket{team, 3}));
    QVERIFY(isRefused(piotr, ConferenceFullStateRequestPacket{team, 4}));
    QVERIFY(isRefused(anna, KickFromConferencePacket{team, 5, 22222, {}}));

    anna.send(KickFromConferencePacket{team, 6, 67890, u"remove user 67890"_s});
    QCOMPARE(anna.next<QVServerKickedFromConferenceMessage>().conferenceId, team);
    QCOMPARE(jan.next<QVServerKickedFromConferenceMessage>().conferenceId, team);
    for (Device* device : {&anna, &ewa})
        QCOMPARE(device->next<QVServerConferenceMembershipMessage>().userId, Device::userId(67890));
    QCOMPARE(jan.countUntilPong<QVServerConferenceMembershipMessage>(), 0);

    ewa.packets.clear();
    ewa.send(LeaveConferencePacket{team, 7});
    QCOMPARE(anna.next<QVServerConferenceMembershipMessage>().userId, Device::userId(11111));
    ewa.countUntilPong<QVPongMessage>();
    QCOMPARE(ewa.packets.size(), 1u); // only the pong: former members get no notification

    QVERIFY(!isRefused(anna, CloseConferencePacket{team, 8}));
    QCOMPARE(anna.next<QVServerConferenceClosedMessage>().conferenceId, team);
    anna.send(CliConferenceTextGenericPacket{9, {}, team, u"Hello?"_s});
    QCOMPARE(anna.next<QVServerErrorMessage>().messageSeq, 9u);
}

void LocalBackendTest::newDevicesNeedACode()
{
    const LocalBackend backend;
    const auto refusal = Device(backend, 20009).next<QVLoginFailedGenericMessage>();
    QCOMPARE(refusal.reason, QVLoginFailureReason::loginFailedReasonNeedVerification);
    QCOMPARE(refusal.qvNumber, 20009u);
    QCOMPARE(refusal.additionalData, u"sms");

    const auto verify = [&](const QByteArray& code) {
        return call(backend, u"/deviceVerification/pass/verifyDevice/qv/pl:20009"_s, "POST",
            "token=" + code + "&userAgent=a+b&installationID=device&uid=");
    };
    const auto wrong = verify("000000");
    QCOMPARE(wrong.http, 403);
    QVERIFY(wrong.status != 7);
    QCOMPARE(verify("123456"), (ReplyStatus{200, 0}));
    QCOMPARE(Device(backend, 20009).next<QVLoginOkMessage>().qvNumber, 20009u);
    for (int i = 0; i < 5; ++i)
        verify("000000");
    QCOMPARE(verify("123456").status, 7);
}

void LocalBackendTest::accountsMoveIntoACompany()
{
    const LocalBackend backend;
    const QString invitations = u"/web/api/ravn/v1/user/invite"_s;
    const auto authorization = "Basic " + QByteArray("20012:orvo").toBase64();
    QCOMPARE(call(backend, invitations, "GET", {}, "Basic " + QByteArray("20012:x").toBase64()),
        (ReplyStatus{401, 1}));
    QCOMPARE(call(backend, invitations, "GET", {}, authorization), (ReplyStatus{200, 0}));
    QCOMPARE(call(backend, invitations + u"/2/accept"_s, "POST", {}, authorization).status, 7);
    QCOMPARE(call(backend, invitations + u"/1/accept"_s, "POST", {}, authorization).http, 200);
    QCOMPARE(call(backend, invitations, "GET", {}, authorization).status, 2);
    QCOMPARE(Device(backend, 20012).next<QVLoginOkMessage>().qvNumber, 20012u);
}

void LocalBackendTest::onlyTheReceiverAnswersAnInvitation()
{
    const LocalBackend backend;
    const auto signIn = [&](quint32 number) {
        Device device(backend, number);
        const QString token = device.next<QVAccessTokenMessage>().accessToken;
        return std::pair(
            "IMToken " + token.toLatin1(), device.countUntilPong<QVServerEventGenericMessage>());
    };
    const auto [anna, none] = signIn(12345);
    QCOMPARE(none, 0);
    const QByteArray form = "name=\"recipient\"\r\n\r\nuin,67890\r\n";
    QCOMPARE(call(backend, u"/invitations/invitations"_s, "POST", form, anna).http, 200);

    Device jan(backend, 67890);
    const auto token = "IMToken " + jan.next<QVAccessTokenMessage>().accessToken.toLatin1();
    const auto event = jan.next<QVServerEventGenericMessage>();
    const auto items = QJsonDocument::fromJson(event.data.toLatin1())[u"items"];
    const QByteArray answer = "state=NS_READ&id=" + items[0][u"id"].toString().toLatin1();
    const QString state = u"/notifications/state/uin,"_s;
    QCOMPARE(call(backend, state + u"12345"_s, "POST", answer, anna).http, 200);
    QCOMPARE(signIn(67890).second, 1);
    QCOMPARE(call(backend, state + u"67890"_s, "POST", answer, token).http, 200);
    QCOMPARE(signIn(67890).second, 0);
}

void LocalBackendTest::contactsSeeChangedPhotos()
{
    const LocalBackend backend;
    Device anna(backend, 12345);
    Device jan(backend, 67890);
    const auto token = "IMToken " + anna.next<QVAccessTokenMessage>().accessToken.toLatin1();
    jan.next<QVAccessTokenMessage>();
    const auto versionAtJan = [&] {
        for (;;) {
            const auto change = jan.next<QVServerExtendedStatusMessage>();
            if (change.records.size() == 1 && change.records[0].qvNumber == 12345)
                return change.records[0].entries.last().flags;
        }
    };
    const auto sizeOf = [&](const QString& owner, int side) {
        const auto address = u"http://%1/%2/s,%3x%3"_s.arg(backend.address(), owner).arg(side);
        return QImage::fromData(ask(address, "GET", {}, {}).body).size();
    };

    QByteArray picture;
    QBuffer buffer(&picture);
    QImage(300, 300, QImage::Format_RGB32).save(&buffer, "PNG");
    const auto form = "photo=" + QUrl::toPercentEncoding(QString::fromLatin1(picture.toBase64()));
    const auto own = u"/avatarUpload/avatars/user,12345"_s;
    QCOMPARE(call(backend, own, "POST", form, token).http, 200);
    const auto uploaded = versionAtJan();
    QCOMPARE(sizeOf(u"user,12345"_s, 50), QSize(50, 50));
    QCOMPARE(call(backend, own, "POST", "photo=text", token).http, 400);
    QCOMPARE(call(backend, u"/avatarUpload/avatars/user,67890"_s, "POST", form, token).http, 403);

    QCOMPARE(call(backend, own, "DELETE", {}, token).http, 200);
    QVERIFY(versionAtJan() > uploaded);
    QVERIFY(sizeOf(u"user,12345"_s, 50).isEmpty());

    const auto logo = u"/avatarUpload/avatars/organization,1"_s;
    QCOMPARE(call(backend, logo, "DELETE", {}, token).http, 200);
    QVERIFY(sizeOf(u"organization,1"_s, 100).isEmpty());
    QCOMPARE(call(backend, logo, "DELETE", {}, "IMToken x").http, 403);
}

void LocalBackendTest::filesAreUploadedAndDownloaded()
{
    LocalBackend backend;
    const auto signIn = [&] {
        const auto token = Device(backend, 12345).next<QVAccessTokenMessage>().accessToken;
        return HttpHeaders{{"Authorization", "IMToken " + token.toLatin1()}};
    };
    auto token = signIn();
    const auto drive = u"http://"_s + backend.address() + u"/drive/me/"_s;
    const auto path = drive + u"sfpfile/OUTBOX/Raport%20%231%20100%25.pdf"_s;
    const QByteArray large(5'000'000, 'a');
    QCOMPARE(ask(path, "PUT", "small", {}).status, 401);
    QCOMPARE(ask(path, "PUT", "small", token).header("x-qved-target-path"),
        "/OUTBOX/Raport%20%231%20100%25.pdf");
    backend.control("requests", {{u"path"_s, u"100%.pdf"_s}, {u"stopAfter"_s, 2'000'000}});
    QCOMPARE(ask(path, "PUT", large, token).status, 0);
    const auto target = ask(path, "PUT", large, token).header("x-qved-target-path").value();
    QCOMPARE(target, "/OUTBOX/Raport%20%231%20100%25%20%281%29.pdf");

    const auto linkTo = [&](const QByteArray& source) {
        return ask(drive + u"publink"_s, "PUT", {},
            token + HttpHeaders{{"X-qved-source-uri", "/me/file" + source}});
    };
    QCOMPARE(linkTo("/OUTBOX/other").status, 404);
    backend.stop();
    backend.start();
    token = signIn();
    auto link = QString::fromLatin1(linkTo(target).header("x-qved-publink-managed-link").value());
    QCOMPARE(ask(link, "GET", {}, {}).body, large);

    const auto direct = link.replace(u"/files/"_s, u"/direct/"_s);
    const HttpHeaders download{{"X-qved-direct-download", "true"}};
    QCOMPARE(ask(direct, "GET", {}, {}).status, 403);
    QCOMPARE(ask(direct, "GET", {}, download).body, large);
    backend.control("requests", {{u"path"_s, u"(1).pdf"_s}, {u"cut"_s, true}});
    QCOMPARE(ask(direct, "GET", {}, download).status, 0);
    QCOMPARE(ask(direct, "GET", {}, download + token).status, 403);
}

// Only the devices of the called user ring.
void LocalBackendTest::callsAreAnnouncedOnAllDevices()
{
    const LocalBackend backend;
    Device desktop(backend, 12345);
    Device phone(backend, 12345);
    Device jan(backend, 67890);
    phone.next<QVAccessTokenMessage>();
    jan.next<QVAccessTokenMessage>();
    const auto token = desktop.next<QVAccessTokenMessage>().accessToken.toLatin1();
    const auto start = u"/web/api/tarnhelm/v1/meeting/start/personal/67890"_s;
    QCOMPARE(call(backend, start, "POST", {}, "IMToken " + token).http, 200);

    Device tablet(backend, 12345);
    const auto signalsAt = [](Device& device) {
        device.countUntilPong<QVPongMessage>();
        QStringList signals;
        for (const auto& packet : device.packets) {
            const auto* event = std::get_if<QVServerEventGenericMessage>(&packet);
            if (event && event->genericType.contains(u"all"))
                signals.append(event->genericType);
        }
        return signals;
    };
    const QStringList silent{u"startCall"_s, u"callAnswered"_s};
    QCOMPARE(signalsAt(phone), silent);
    QCOMPARE(signalsAt(tablet), silent);
    QCOMPARE(signalsAt(jan), QStringList(u"startCall"_s));
    QCOMPARE(signalsAt(desktop), QStringList());
}

void LocalBackendTest::aCallStaysOpenForReconnectingParticipants()
{
    const LocalBackend backend;
    Device jan(backend, 67890);
    const auto token = "IMToken " + jan.next<QVAccessTokenMessage>().accessToken.toLatin1();
    const auto meetings = u"/web/api/tarnhelm/v1/meeting/"_s;
    const auto start = ask(u"http://"_s + backend.address() + meetings + u"start/personal/12345"_s,
        "POST", {}, {{"Authorization", token}});
    QNetworkRequest roomRequest(QUrl(u"ws://"_s + backend.address() + u"/calls/rtc"_s));
    const auto admission = QJsonDocument::fromJson(start.body)[u"result"][u"token"].toString();
    roomRequest.setRawHeader("Authorization", "Bearer " + admission.toLatin1());
    const auto claims = QByteArray::fromBase64(
        admission.section(u'.', 1, 1).toLatin1(), QByteArray::Base64UrlEncoding);
    const auto id = QJsonDocument::fromJson(claims)[u"video"][u"room"].toString();
    const auto join
        = [&] { return call(backend, meetings + id + u"/join"_s, "POST", {}, token).http; };

    QWebSocket first;
    QWebSocket second;
    for (auto* socket : {&first, &second}) {
        first.abort();
        QSignalSpy welcome(socket, &QWebSocket::binaryMessageReceived);
        socket->open(roomRequest);
        QVERIFY(welcome.wait(deadline));
    }
    QCOMPARE(join(), 200);
    second.sendBinaryMessage(QByteArray::fromHex("4200")); // hangs up
    QTRY_COMPARE(join(), 404);
}

void LocalBackendTest::linksHavePreviews()
{
    const LocalBackend backend;
    const auto service = u"http://"_s + backend.address();
    const auto accessToken = Device(backend, 12345).next<QVAccessTokenMessage>().accessToken;
    const HttpHeaders token{{"Authorization", "IMToken " + accessToken.toLatin1()}};
    QByteArray picture;
    QBuffer buffer(&picture);
    QImage(40, 20, QImage::Format_RGB32).save(&buffer, "PNG");
    const auto publish = [&](const QString& name, const QByteArray& content) {
        std::ignore = ask(service + u"/drive/me/sfpfile/OUTBOX/"_s + name, "PUT", content, token);
        return ask(service + u"/drive/me/publink"_s, "PUT", {},
            token + HttpHeaders{{"X-qved-source-uri", "/me/file/OUTBOX/" + name.toLatin1()}})
            .header("x-qved-publink-managed-link")
            .value();
    };

    const auto peekOf = [&](const QByteArray& address) {
        const auto reply = ask(
            service + u"/peeks/peeks?url="_s + QString::fromLatin1(address.toPercentEncoding()),
            "GET", {}, token);
        return QJsonDocument::fromJson(reply.body)[u"result"_s][u"objects"_s][0].toObject();
    };
    const auto file = peekOf(publish(u"a.png"_s, picture));
    QCOMPARE(file[u"type"_s], u"image"_s);
    QCOMPARE(file[u"fileName"_s], u"a.png"_s);
    auto thumbnail = file[u"thumbnail"_s].toString();
    QVERIFY(thumbnail.endsWith(u"dim=40x20"_s));
    QCOMPARE(
        QImage::fromData(ask(thumbnail.replace(u"40x20"_s, u"80x40"_s), "GET", {}, {}).body).size(),
        QSize(80, 40));
    const QByteArray letters = "<svg xmlns='http://www.w3.org/2000/svg' width='40' height='20'>"
                               "<text y='15'>abc</text></svg>";
    thumbnail = peekOf(publish(u"letters.svg"_s, letters))[u"thumbnail"_s].toString();
    QCOMPARE(QImage::fromData(ask(thumbnail, "GET", {}, {}).body).size(), QSize(40, 20));
    QVERIFY(peekOf("https://kredki.test/kolory").contains(u"image"_s));
    QVERIFY(!peekOf("https://kredki.test/regulamin").contains(u"image"_s));
    QCOMPARE(peekOf("https://filmy.test/watch?v=kredki")[u"type"_s], u"video"_s);
    QVERIFY(peekOf("https://example.com/").isEmpty());
}

void LocalBackendTest::testsCanInjectFaults()
{
    LocalBackend backend;
    backend.control("packets", {{u"type"_s, 140}});
    Device anna(backend, 12345);
    QCOMPARE(anna.countUntilPong<QVAccessTokenMessage>(), 0);
    const auto login = backend.received().first().toObject()[u"hex"_s].toString();
    QVERIFY(login.startsWith(u"83000000"));

    backend.control("send", {{u"number"_s, 12345}, {u"hex"_s, u"0B00000000000000"_s}});
    anna.next<QVServerDisconnectMessage>();

    backend.control("packets", {{u"type"_s, 161}, {u"delay"_s, 100}});
    QElapsedTimer time;
    time.start();
    anna.countUntilPong<QVPongMessage>();
    QVERIFY(time.elapsed() >= 100);

    const auto discover
        = [&] { return call(backend, u"/appsvc/appmsg_ver11.asp"_s, "GET", {}).http; };
    backend.control("requests", {{u"path"_s, u"ver11.asp"_s}, {u"status"_s, 503}});
    QCOMPARE(discover(), 503);
    QCOMPARE(discover(), 200);
    backend.control("requests", {{u"path"_s, u"ver11.asp"_s}, {u"cut"_s, true}});
    QCOMPARE(discover(), 0);

    backend.control("cut", {{u"number"_s, 12345}});
    QVERIFY(waitUntil([&] { return anna.socket.state() == QAbstractSocket::UnconnectedState; }));
}

void LocalBackendTest::damagedPacketsDontStopTheBackEnd()
{
    const LocalBackend backend;
    Device anna(backend, 12345);
    Device jan(backend, 67890);
    const InterlocutorAddress withJan{.userId = Device::userId(67890)};
    const ClientPacket packets[]{
        PingPacket(),
        CliTextGenericPacket{Device::userId(67890), 0, msg, u"one"_s},
        CliConferenceTextGenericPacket{0, msg, 0x1a2b, u"all"_s},
        CliAckGenericPacket{},
        CliMessageReadPacket{.messageId = u"1000000000000001"_s, .interlocutor = withJan},
        StatusChangePacket{QVUserStatus::statusDnd, StatusDescriptionFlag::descr, u"zajęty"_s},
        CliAddNotifyAalnumPacket{.userId = Device::userId(67890)},
        PublicDirectoryRequestPacket(),
        ConferenceFullStateRequestPacket{.conferenceId = 0x1a2b},
        LoginRequest{.userId = Device::userId(12345), .password = u"orvo"_s},
    };
    QRandomGenerator random(1);
    for (int i = 0; i < 2000; ++i) {
        const auto& packet = packets[random.bounded(int(std::size(packets)))];
        QByteArray message = frameRawPacket(encodePacket(packet).value());
        for (int changes = random.bounded(4); changes > 0; --changes)
            message[random.bounded(4, int(message.size()))] = char(random.generate());
        anna.socket.sendBinaryMessage(message.first(random.bounded(int(message.size())) + 1));
    }
    anna.countUntilPong<QVPongMessage>();
    jan.countUntilPong<QVPongMessage>(); // decoding fails if the server forwarded a damaged packet
}

QTEST_GUILESS_MAIN(LocalBackendTest)
#include "local_backend_test.moc"
