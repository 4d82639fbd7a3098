#include "feature/calls/infrastructure/media/media_library.h"

#include <QLoggingCategory>

#include <dlfcn.h>

using namespace Qt::StringLiterals;
using media_library::Event;

Q_LOGGING_CATEGORY(mediaLog, "media", QtWarningMsg)

// The C functions that the library exports.
static void (*initialize)(void (*)(const char*, size_t), bool, const char*, const char*) = nullptr;
static quint64 (*request)(const char*, size_t, const char**, size_t*) = nullptr;
static bool (*dropHandle)(quint64) = nullptr;

static MediaLibrary* loaded = nullptr;

MediaObject::~MediaObject()
{
    if (m_id)
        dropHandle(m_id);
}

// The library calls this on its own threads.
void MediaLibrary::receive(const char* bytes, size_t size)
{
    Event event;
    if (!event.ParseFromArray(bytes, int(size)))
        return;
    switch (event.message_case()) {
    case Event::MESSAGE_NOT_SET: // an event that media_library.proto doesn't declare
        return;
    case Event::kLog:
        for (const auto& record : event.log().records())
            qCDebug(mediaLog, "%s: %s", record.target().c_str(), record.message().c_str());
        return;
    case Event::kVideoStream:
        return loaded->forward(event.video_stream().stream(), event);
    case Event::kAudioStream:
        return loaded->forward(event.audio_stream().stream(), event);
    default:
        QMetaObject::invokeMethod(
            loaded, [event] { Q_EMIT loaded->eventReceived(event); }, Qt::QueuedConnection);
    }
}

std::expected<void*, QString> MediaLibrary::open()
{
    // The library is built for Node.js and can't be loaded without Node's functions. It never calls
    // them here, so libnode_names.so contains only stubs.
    void* file = nullptr;
    for (const auto& [name, scope] :
        {std::pair("libnode_names.so", RTLD_GLOBAL), std::pair("libmedia.so", RTLD_LOCAL)}) {
        file = dlopen(name, RTLD_NOW | scope);
        if (!file)
            return std::unexpected(QString::fromLocal8Bit(dlerror()));
    }
    return file;
}

std::expected<MediaLibrary*, QString> MediaLibrary::load()
{
    if (loaded)
        return loaded;
    const auto opened = open();
    if (!opened)
        return std::unexpected(opened.error());
    const auto find = [&](auto& function, const char* name) {
        function
            = reinterpret_cast<std::remove_reference_t<decltype(function)>>(dlsym(*opened, name));
        return function != nullptr;
    };
    if (!find(initialize, "livekit_ffi_initialize") || !find(request, "livekit_ffi_request")
        || !find(dropHandle, "livekit_ffi_drop_handle"))
        return std::unexpected(u"The media library lacks its functions"_s);
    loaded = new MediaLibrary;
    initialize(receive, mediaLog().isDebugEnabled(), "cpp", "1");
    return loaded;
}

// Passes the event to the stream's follower. If there is none any more, releases the frame.
void MediaLibrary::forward(quint64 stream, const Event& event)
{
    const std::scoped_lock lock(m_mutex);
    const auto follower = m_followers.find(stream);
    if (follower != m_followers.end())
        return follower->second(event);
    const MediaObject picture(event.video_stream().frame().buffer().handle());
    const MediaObject sound(event.audio_stream().frame().buffer().handle());
}

void MediaLibrary::follow(quint64 stream, StreamHandler handler)
{
    const std::scoped_lock lock(m_mutex);
    m_followers.insert_or_assign(stream, std::move(handler));
}

void MediaLibrary::unfollow(quint64 stream)
{
    const std::scoped_lock lock(m_mutex);
    m_followers.erase(stream);
}

media_library::Response MediaLibrary::ask(const media_library::Request& message) const
{
    const auto bytes = message.SerializeAsString();
    const char* reply = nullptr;
    size_t size = 0;
    const auto handle = request(bytes.data(), bytes.size(), &reply, &size);
    media_library::Response response;
    if (handle) {
        response.ParseFromArray(reply, int(size));
        dropHandle(handle);
    }
    return response;
}
