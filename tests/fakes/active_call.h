#pragma once

#include "core/di/feature_registration.h"
#include "core/di/service_container.h"
#include "core/platform/desktop/desktop_window_service.h"
#include "fakes/fake_clock.h"
#include "feature/calls/domain/meeting_service.h"

#include <set>

// A call's room. The test sets its participants.
class GivenRoom : public CallRoom {
public:
    void show(CallPeople people) const { m_people.set(std::move(people)); }
    void end() const { m_ended.publish(true); }
    void refuse(CallSource source) const { m_notSent.publish(source); }

    [[nodiscard]] Subscription followPictures(
        const QString& track, QSize /*size*/, PictureFollower follower) override
    {
        follower(picture);
        const auto entry = std::make_shared<QString>(track);
        m_followed.push_back(entry);
        return Subscription(entry);
    }
    void setMicrophoneOn(bool isOn) override { isMicrophoneOn = isOn; }
    std::shared_ptr<CallVoices> voices() const override { return nullptr; }
    void setPicturesOn(CallSource source, bool isOn, QSize /*size*/) override
    {
        if (isOn)
            sent.insert(source);
        else
            sent.erase(source);
    }
    void showPicture(CallSource /*source*/, const QImage& /*picture*/) override { }
    void leave() override { }

    // The tracks whose pictures are being followed.
    QStringList followed() const
    {
        QStringList tracks;
        for (const auto& entry : m_followed) {
            if (const auto track = entry.lock())
                tracks.append(*track);
        }
        tracks.sort();
        return tracks;
    }

    CallPicture picture{QImage(16, 9, QImage::Format_RGB32)}; // of every track
    std::set<CallSource> sent; // the user's pictures that are being sent
    bool isMicrophoneOn = false;

private:
    std::vector<std::weak_ptr<QString>> m_followed;
};

// Puts the signed-in user into a call.
class ActiveCall {
public:
    ActiveCall()
    {
        helper.registerLazySingleton<MeetingService>([this](ServiceContainer&) { return service; });
        helper.registerLazySingleton<DesktopWindowService>();
        start(Interlocutor{QStringLiteral("2"), InterlocutorType::conference});
    }
    ~ActiveCall() { services().clear(); }
    Q_DISABLE_COPY_MOVE(ActiveCall)

    void start(const Interlocutor& interlocutor) const
    {
        std::ignore = service->startMeeting(interlocutor);
    }
    GivenRoom& room() const { return *m_backend->room; }

    RegistrationHelper helper{services(), Environment::test};
    std::shared_ptr<FakeClock> clock = std::make_shared<FakeClock>();
    std::shared_ptr<KnownMeetings> known = std::make_shared<KnownMeetings>(clock);

private:
    struct FakeBackend : MeetingApiClient, CallRooms {
        static Task<ApiResult<MeetingTokenDto>> admitTo(const QString& room)
        {
            const QByteArray claims = R"({"video":{"room":")" + room.toUtf8() + R"("}})";
            co_return MeetingTokenDto{QStringLiteral("x.") + QString::fromLatin1(claims.toBase64())
                + QStringLiteral(".y")};
        }
        Task<ApiResult<MeetingTokenDto>> startConferenceMeetingRequest(QString id) override
        {
            return admitTo(id);
        }
        Task<ApiResult<MeetingTokenDto>> startPersonalMeetingRequest(QString id) override
        {
            return admitTo(id);
        }
        Task<ApiResult<MeetingTokenDto>> joinMeetingRequest(
            QString id, WhenOffline /*whenOffline*/) override
        {
            return admitTo(id);
        }
        Task<ApiResult<std::shared_ptr<CallRoom>>> join(
            QString /*token*/, TokenSource /*renew*/) override
        {
            room = std::make_shared<GivenRoom>();
            co_return std::shared_ptr<CallRoom>(room);
        }

        std::shared_ptr<GivenRoom> room;
    };

    std::shared_ptr<FakeBackend> m_backend = std::make_shared<FakeBackend>();

public:
    std::shared_ptr<MeetingService> service
        = std::make_shared<MeetingService>(known, m_backend, m_backend, clock);
};
