/*
 * Runs the real MeetingService and KnownMeetings against a fake server and fake rooms. Calls joins
 * them around one FakeClock. Requests for a meeting are listed in FakeServices and wait for
 * reply(); joining a room succeeds at once and yields a FakeRoom. Through that room the test shows
 * participants or ends the call.
 */
#pragma once

#include "fakes/fake_clock.h"
#include "feature/calls/domain/meeting_service.h"

using namespace Qt::StringLiterals;

inline const Interlocutor anna{u"2"_s, InterlocutorType::user};
inline const Interlocutor jan{u"3"_s, InterlocutorType::user};

// Returns a token for this room.
inline QString tokenFor(const QString& room)
{
    // Has the three parts of a JSON Web Token, of which only the middle one has content. For the
    // room "r1" that is {"video":{"room":"r1"}} in Base64 without padding. The name is inserted as
    // it is, so it must not contain quotes or backslashes.
    const QByteArray claims = uR"({"video":{"room":"%1"}})"_s.arg(room).toUtf8();
    return u"x."_s + QString::fromLatin1(claims.toBase64(QByteArray::OmitTrailingEquals)) + u".y"_s;
}

// Ignores sound and pictures. leave() only notes that it was called, while end() is for the test
// and publishes that the room has ended.
class FakeRoom : public CallRoom {
public:
    void setMicrophoneOn(bool) override { }
    Subscription followPictures(const QString&, QSize, PictureFollower) override { return {}; }
    std::shared_ptr<CallVoices> voices() const override { return nullptr; }
    void setPicturesOn(CallSource, bool, QSize) override { }
    void showPicture(CallSource, const QImage&) override { }
    void leave() override { isLeft = true; }
    void end() const { m_ended.publish(true); }
    // Replaces the list of people, so after two calls only the second number is present.
    void enter(const QString& number) const { show({.others = {{.number = number}}}); }
    void show(const CallPeople& people) const { m_people.set(people); }

    bool isLeft = false;
};

// Requests wait until the test calls reply().
struct FakeServices : MeetingApiClient, CallRooms {
    Task<ApiResult<MeetingTokenDto>> answer(QString request)
    {
        requests.append(request);
        // A copy, because reply() puts a new promise in `next` while this request still waits.
        // Requests made before the same reply() share one promise and all get its result.
        const auto pending = next;
        co_return co_await pending;
    }
    Task<ApiResult<MeetingTokenDto>> startConferenceMeetingRequest(QString id) override
    {
        return answer(u"start group "_s + id);
    }
    Task<ApiResult<MeetingTokenDto>> startPersonalMeetingRequest(QString id) override
    {
        return answer(u"start "_s + id);
    }
    Task<ApiResult<MeetingTokenDto>> joinMeetingRequest(
        QString id, WhenOffline /*whenOffline*/) override
    {
        return answer(u"join "_s + id);
    }
    Task<ApiResult<std::shared_ptr<CallRoom>>> join(QString, TokenSource) override
    {
        rooms.push_back(std::make_shared<FakeRoom>());
        // The participant is there before the caller receives the room, so the first look at it
        // already shows them.
        if (!present.isEmpty())
            rooms.back()->enter(present);
        co_return std::shared_ptr<CallRoom>(rooms.back());
    }

    // Completes the pending requests.
    void reply(const ApiResult<MeetingTokenDto>& result)
    {
        // `next` is renewed before the old promise completes. A request that is made in reaction
        // to the result therefore waits for the following reply().
        std::exchange(next, {}).completeOnce(result);
    }

    Promise<ApiResult<MeetingTokenDto>> next;
    QStringList requests;
    QString present; // number of a participant who is already in each joined room
    std::vector<std::shared_ptr<FakeRoom>> rooms;
};

// The members build on each other in this order: the service needs all those above it.
// FakeServices is passed twice, as the API client and as the source of rooms.
struct Calls {
    std::shared_ptr<FakeClock> clock = std::make_shared<FakeClock>();
    std::shared_ptr<KnownMeetings> known = std::make_shared<KnownMeetings>(clock);
    std::shared_ptr<FakeServices> services = std::make_shared<FakeServices>();
    std::shared_ptr<MeetingService> service
        = std::make_shared<MeetingService>(known, services, services, clock);

    // Empty if no meeting is active.
    QString activeId() const
    {
        const auto& active = service->activeMeeting.value();
        return active ? active->meeting.meetingId : QString();
    }

    void ring(const QString& id, const Interlocutor& caller) const
    {
        known->apply(CallStartedSignal{{id, caller, QDateTime::currentDateTime()}});
        // The call rings after this delay, unless another device has answered.
        clock->advance(std::chrono::milliseconds(200));
    }
};
