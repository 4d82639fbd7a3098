#include "media_server.h"

#include "media_relay.h"

#include <QDateTime>
#include <QTcpSocket>
#include <QUrlQuery>
#include <QUuid>

#include <algorithm>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

static constexpr float speakingLevel = 0.02F;
static constexpr int hungUp = 1;
static constexpr int duplicateIdentity = 2;
static constexpr int roomClosed = 5;
static constexpr auto pingInterval = 5s;
static constexpr auto pingTimeout = 15s;

// An empty room stays open for this time, so that participants can reconnect.
static constexpr auto reconnectTime = 60s;

static std::string newId(const char* prefix)
{
    return prefix + QUuid::createUuid().toString(QUuid::Id128).first(12).toStdString();
}

static media_signal::Participant describe(const Guest& guest)
{
    auto participant = guest.info;
    for (const auto& track : guest.tracks) {
        if (track.isOffered())
            *participant.add_tracks() = track.info;
    }
    return participant;
}

MediaServer::MediaServer(QByteArray secret)
    : m_secret(std::move(secret))
    , m_sockets(u"Media rooms"_s, QWebSocketServer::NonSecureMode)
{
    connect(&m_sockets, &QWebSocketServer::newConnection, this, &MediaServer::admit);
    connect(&m_speakerTimer, &QTimer::timeout, this, &MediaServer::announceSpeakers);
    connect(&m_speakerTimer, &QTimer::timeout, this, &MediaServer::dropTimedOut);
    connect(&m_speakerTimer, &QTimer::timeout, this, &MediaServer::closeEmptyRooms);
    m_speakerTimer.start(300ms);
}

static QByteArray bearerToken(const QByteArray& header)
{
    return header.mid(qstrlen("Bearer "));
}

// Refuses invalid tokens before the WebSocket opens. The client then asks for the reason with a
// normal HTTP request, which gets the same reply.
void MediaServer::acceptConnection(QTcpSocket* socket)
{
    const auto request = socket->peek(64 * 1024);
    const auto isHeader
        = [](const QByteArray& line) { return line.toLower().startsWith("authorization:"); };
    const auto lines = request.split('\n');
    const auto header = std::ranges::find_if(lines, isHeader);
    const auto token
        = header == lines.end() ? QByteArray() : bearerToken(header->mid(14).trimmed());
    if (readToken(token, m_secret))
        return m_sockets.handleConnection(socket);
    socket->write("HTTP/1.1 401 Unauthorized\r\nContent-Length: 13\r\n\r\ninvalid token");
    socket->disconnectFromHost();
    connect(socket, &QTcpSocket::disconnected, socket, &QObject::deleteLater);
}

void MediaServer::admit()
{
    auto* socket = m_sockets.nextPendingConnection();
    connect(socket, &QWebSocket::disconnected, socket, &QObject::deleteLater);
    // Sessions can't be resumed: after an interruption, clients must join again.
    if (QUrlQuery(socket->requestUrl()).hasQueryItem(u"reconnect"_s))
        return disconnectClient(*socket, 0, media_signal::Leave::RECONNECT);

    const auto admission
        = readToken(bearerToken(socket->request().rawHeader("Authorization")), m_secret);
    if (!admission)
        return socket->close(); // the token has expired since acceptConnection()
    auto& guest = add(*admission);
    guest.socket = socket;
    guest.wantsAll = QUrlQuery(socket->requestUrl()).queryItemValue(u"auto_subscribe"_s) != u"0"_s;
    guest.outgoing.onOpened = [&] { openTracks(guest); };
    guest.incoming.onRtp
        = [&](const QByteArray& packet) { forwardPacket(packet, guest, othersOf(guest)); };
    guest.incoming.onRtcp = guest.outgoing.onRtcp
        = [&](const QByteArray& packet) { handleControlPacket(packet, guest, othersOf(guest)); };
    connect(
        socket, &QWebSocket::binaryMessageReceived, this, [this, &guest](const QByteArray& bytes) {
            media_signal::FromClient message;
            if (message.ParseFromArray(bytes.data(), int(bytes.size())))
                receive(guest, message);
        });
    connect(
        socket, &QWebSocket::disconnected, this, [this, &guest] { remove(guest, reconnectTime); });
    m_emptyRooms.remove(guest.room);

    for (auto* other : othersOf(guest)) {
        if (other->info.identity() == guest.info.identity()) {
            auto* former = other->socket;
            remove(*other);
            if (former)
                disconnectClient(*former, duplicateIdentity, media_signal::Leave::DISCONNECT);
        }
    }
    sendJoin(guest);
}

Guest& MediaServer::add(const Admission& admission)
{
    auto& guest = *m_guests.emplace_back(std::make_unique<Guest>(m_certificate));
    guest.room = admission.room;
    guest.info.set_sid(newId("PA_"));
    guest.info.set_identity(admission.identity.toStdString());
    guest.info.set_name(admission.name.toStdString());
    guest.info.set_metadata(admission.metadata.toStdString());
    guest.info.set_state(media_signal::Participant::ACTIVE);
    guest.info.set_joined_at(QDateTime::currentSecsSinceEpoch());
    guest.info.set_joined_at_ms(QDateTime::currentMSecsSinceEpoch());
    return guest;
}

void MediaServer::disconnectClient(
    QWebSocket& socket, int reason, media_signal::Leave::Action action)
{
    media_signal::FromServer message;
    message.mutable_leave()->set_reason(reason);
    message.mutable_leave()->set_action(action);
    socket.sendBinaryMessage(QByteArray::fromStdString(message.SerializeAsString()));
    socket.close();
}

void MediaServer::sendJoin(Guest& guest)
{
    media_signal::FromServer message;
    auto* join = message.mutable_join();
    join->mutable_room()->set_sid("RM_" + guest.room.toStdString());
    join->mutable_room()->set_name(guest.room.toStdString());
    *join->mutable_participant() = guest.info;
    join->set_ping_interval(pingInterval.count());
    join->set_ping_timeout(pingTimeout.count());
    for (const auto* other : othersOf(guest))
        *join->add_others() = describe(*other);
    send(guest, message);
    guest.hasJoined = true;
    announce(guest);
    offerTracks(guest);
}

// If `guest` was the room's last participant with a client, the room closes after `openTime`.
void MediaServer::remove(Guest& guest, std::chrono::seconds openTime)
{
    const bool wasConnected = guest.socket;
    if (guest.socket)
        disconnect(guest.socket, nullptr, this, nullptr);
    guest.info.set_state(media_signal::Participant::DISCONNECTED);
    guest.tracks.clear();
    const auto others = othersOf(guest);
    announce(guest);
    const auto room = guest.room;
    std::erase_if(m_guests, [&](const auto& present) { return present.get() == &guest; });
    for (auto* other : others)
        offerTracks(*other);
    if (wasConnected && std::ranges::none_of(others, &Guest::socket))
        m_emptyRooms[room] = QDeadlineTimer(openTime);
    closeEmptyRooms();
}

void MediaServer::closeEmptyRooms()
{
    for (const auto& room : m_emptyRooms.keys()) {
        if (!m_emptyRooms[room].hasExpired())
            continue;
        m_emptyRooms.remove(room);
        std::erase_if(m_guests, [&](const auto& extra) { return extra->room == room; });
        if (onEmptied)
            onEmptied(room);
    }
}

void MediaServer::closeRoom(const QString& room)
{
    std::vector<Guest*> guests;
    for (const auto& guest : m_guests) {
        if (guest->room == room && guest->socket)
            guests.push_back(guest.get());
    }
    for (auto* guest : guests) {
        auto* socket = guest->socket;
        remove(*guest);
        disconnectClient(*socket, roomClosed, media_signal::Leave::DISCONNECT);
    }
}

void MediaServer::setExtras(const QString& requestedRoom, const QList<Extra>& extras)
{
    if (m_guests.empty())
        return;
    const auto room = requestedRoom.isEmpty() ? m_guests.back()->room : requestedRoom;
    std::vector<Guest*> remaining;
    for (const auto& guest : m_guests) {
        if (guest->room == room)
            remaining.push_back(guest.get());
    }
    for (const auto& extra : extras) {
        const auto identity = extra.identity.toStdString();
        const auto known = std::ranges::find_if(
            remaining, [&](const Guest* guest) { return guest->info.identity() == identity; });
        auto* guest
            = known == remaining.end() ? &add({room, extra.identity, extra.name, {}}) : *known;
        guest->level = extra.level;
        if (known == remaining.end())
            announce(*guest);
        else
            remaining.erase(known);
    }
    for (auto* guest : remaining) {
        if (!guest->socket)
            remove(*guest);
    }
}

void MediaServer::receive(Guest& guest, const media_signal::FromClient& message)
{
    guest.timeout.setRemainingTime(pingTimeout);
    media_signal::FromServer answer;
    switch (message.message_case()) {
    case media_signal::FromClient::kOffer:
        handleOffer(guest, QByteArray::fromStdString(message.offer().sdp()));
        break;
    case media_signal::FromClient::kAnswer:
        guest.isOfferOpen = false;
        openTracks(guest);
        if (guest.isOfferStale)
            offerTracks(guest);
        break;
    case media_signal::FromClient::kAddTrack:
        addTrack(guest, message.add_track());
        break;
    case media_signal::FromClient::kMute:
        for (auto& track : guest.tracks) {
            if (track.info.sid() == message.mute().track_sid())
                track.info.set_muted(message.mute().muted());
        }
        announce(guest);
        break;
    case media_signal::FromClient::kSubscription:
        for (const auto& sid : message.subscription().track_sids()) {
            if (message.subscription().subscribe() == guest.wantsAll)
                guest.exceptions.remove(QByteArray::fromStdString(sid));
            else
                guest.exceptions.insert(QByteArray::fromStdString(sid));
        }
        offerTracks(guest);
        break;
    case media_signal::FromClient::kTrackSettings:
        pause(guest, message.track_settings());
        break;
    case media_signal::FromClient::kUpdateTexts:
        guest.info.set_name(message.update_texts().name());
        guest.info.set_metadata(message.update_texts().metadata());
        announce(guest);
        break;
    case media_signal::FromClient::kLeave: {
        auto* socket = guest.socket;
        guest.info.set_left_because(hungUp);
        remove(guest);
        return socket->close();
    }
    case media_signal::FromClient::kPing:
        answer.set_pong(QDateTime::currentMSecsSinceEpoch());
        send(guest, answer);
        break;
    case media_signal::FromClient::kPingRequest:
        answer.mutable_ping_response()->set_request_timestamp(message.ping_request().timestamp());
        answer.mutable_ping_response()->set_timestamp(QDateTime::currentMSecsSinceEpoch());
        send(guest, answer);
        break;
    default:
        break; // ICE candidates aren't needed: the client connects to the server
    }
}

void MediaServer::pause(Guest& guest, const media_signal::TrackSettings& settings)
{
    const auto others = othersOf(guest);
    for (const auto* other : others) {
        for (const auto& track : other->tracks) {
            if (std::ranges::find(settings.track_sids(), track.info.sid())
                == settings.track_sids().end())
                continue;
            if (settings.disabled())
                guest.paused.insert(track.ssrc);
            else if (guest.paused.remove(track.ssrc))
                requestKeyframe(track.ssrc, others);
        }
    }
}

// A client announces a track with AddTrack and then offers to send it. Tracks that the offer no
// longer contains are removed.
void MediaServer::handleOffer(Guest& guest, const QByteArray& sdp)
{
    const auto offer = readOffer(sdp);
    media_signal::FromServer answer;
    answer.mutable_answer()->set_type("answer");
    answer.mutable_answer()->set_sdp(answerTo(offer, guest.incoming.description()).toStdString());
    send(guest, answer);

    const auto isGone = [&](const PublishedTrack& track) {
        return track.isOffered() && std::ranges::none_of(offer, [&](const OfferedMedium& medium) {
            return medium.mid == track.medium.mid && medium.isSent && !medium.isRejected;
        });
    };
    bool hasChanged = std::erase_if(guest.tracks, isGone) > 0;
    for (auto& track : guest.tracks) {
        const auto medium = std::ranges::find(offer, track.clientId, &OfferedMedium::trackId);
        if (medium != offer.end() && medium->isSent) {
            hasChanged |= !track.isOffered();
            track.medium = *medium;
        }
    }
    if (hasChanged) {
        announce(guest);
        for (auto* other : othersOf(guest))
            offerTracks(*other);
    }
}

void MediaServer::addTrack(Guest& guest, const media_signal::AddTrack& request)
{
    auto& track = guest.tracks.emplace_back();
    track.clientId = QByteArray::fromStdString(request.client_id());
    track.ssrc = ++m_lastSsrc;
    track.info.set_sid(newId("TR_"));
    track.info.set_type(request.type());
    track.info.set_name(request.name());
    track.info.set_muted(request.muted());
    track.info.set_width(request.width());
    track.info.set_height(request.height());
    track.info.set_source(request.source());
    track.info.set_mime_type(
        request.type() == media_signal::Track::VIDEO ? "video/VP8" : "audio/opus");

    media_signal::FromServer answer;
    answer.mutable_track_published()->set_client_id(request.client_id());
    *answer.mutable_track_published()->mutable_track() = track.info;
    send(guest, answer);
}

// Starts sending the tracks of an offer after the client has answered it. If packets arrive
// earlier, the client assigns them to the wrong track and never shows the right one. A key frame is
// requested because the client would otherwise show no video for seconds.
void MediaServer::openTracks(Guest& guest)
{
    if (guest.isOfferOpen || !guest.outgoing.isOpen())
        return;
    for (auto& medium : guest.sent) {
        if (std::exchange(medium.isOpen, true) || !medium.isVideo)
            continue;
        const auto ask = [this, ssrc = medium.ssrc] {
            std::vector<Guest*> all;
            for (const auto& sender : m_guests)
                all.push_back(sender.get());
            requestKeyframe(ssrc, all);
        };
        ask();
        QTimer::singleShot(400ms, this, ask); // senders ignore a request shortly after another
    }
}

// Offers the client all tracks that it wants from the other participants. Media can't be removed
// from a session description, so new tracks reuse the slots of ended ones.
void MediaServer::offerTracks(Guest& guest)
{
    if (!guest.hasJoined)
        return;
    guest.isOfferStale = guest.isOfferOpen;
    if (guest.isOfferOpen)
        return;

    std::vector<SentMedium> wanted;
    for (const auto* other : othersOf(guest)) {
        for (const auto& track : other->tracks) {
            const auto sid = QByteArray::fromStdString(track.info.sid());
            if (track.isOffered() && guest.wants(sid)) {
                wanted.push_back({track.isVideo(), QByteArray::fromStdString(other->info.sid()),
                    sid, track.ssrc});
            }
        }
    }
    const auto before = guest.sent;
    for (const auto& track : wanted) {
        if (std::ranges::find(before, track.track, &SentMedium::track) != before.end())
            continue;
        const auto slot = std::ranges::find_if(guest.sent, [&](const SentMedium& medium) {
            return medium.track.isEmpty() && medium.isVideo == track.isVideo;
        });
        if (slot == guest.sent.end())
            guest.sent.push_back(track);
        else
            *slot = track;
    }
    for (auto& medium : guest.sent) {
        if (!medium.track.isEmpty()
            && std::ranges::find(wanted, medium.track, &SentMedium::track) == wanted.end())
            medium = {.isVideo = medium.isVideo};
    }
    if (guest.sent == before)
        return;

    guest.isOfferOpen = true;
    media_signal::FromServer offer;
    offer.mutable_offer()->set_type("offer");
    offer.mutable_offer()->set_sdp(
        offerOf(guest.sent, ++guest.offers, guest.outgoing.description()).toStdString());
    send(guest, offer);
}

// Disconnects a client that has stopped sending pings, for example because its computer sleeps.
void MediaServer::dropTimedOut()
{
    const auto timedOut = std::ranges::find_if(
        m_guests, [](const auto& guest) { return guest->timeout.hasExpired(); });
    if (timedOut != m_guests.end())
        (*timedOut)->socket->abort();
}

void MediaServer::announceSpeakers()
{
    QHash<QString, media_signal::FromServer> news;
    for (const auto& guest : m_guests) {
        float level = 0;
        for (auto& track : guest->tracks)
            level = std::max(level, std::exchange(track.level, 0));
        level = guest->level.value_or(level);
        const bool isSpeaking = level > speakingLevel;
        if (std::exchange(guest->isSpeaking, isSpeaking) || isSpeaking) {
            auto* speaker = news[guest->room].mutable_speakers_changed()->add_speakers();
            speaker->set_participant_sid(guest->info.sid());
            speaker->set_level(level);
            speaker->set_active(isSpeaking);
        }
    }
    for (const auto& guest : m_guests) {
        if (news.contains(guest->room))
            send(*guest, news[guest->room]);
    }
}

// Sends the guest's data to all participants of the room, including the guest.
void MediaServer::announce(const Guest& guest)
{
    media_signal::FromServer news;
    *news.mutable_update()->add_participants() = describe(guest);
    for (const auto& present : m_guests) {
        if (present->room == guest.room && present->hasJoined)
            send(*present, news);
    }
}

std::vector<Guest*> MediaServer::othersOf(const Guest& guest) const
{
    std::vector<Guest*> others;
    for (const auto& other : m_guests) {
        if (other.get() != &guest && other->room == guest.room)
            others.push_back(other.get());
    }
    return others;
}

void MediaServer::send(const Guest& guest, const media_signal::FromServer& message)
{
    if (guest.socket)
        guest.socket->sendBinaryMessage(QByteArray::fromStdString(message.SerializeAsString()));
}
