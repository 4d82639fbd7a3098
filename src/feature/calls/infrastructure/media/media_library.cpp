#include "feature/calls/infrastructure/media/media_library.h"

#include <QFile>
#include <QLoggingCategory>

#include <atomic>
#include <dlfcn.h>
#include <sys/mman.h>

using namespace Qt::StringLiterals;
using media_library::Event;

Q_LOGGING_CATEGORY(mediaLog, "media", QtWarningMsg)

// The library's functions, which it exports in C.
static void (*initialize)(void (*)(const char*, size_t), bool, const char*, const char*) = nullptr;
static quint64 (*request)(const char*, size_t, const char**, size_t*) = nullptr;
static bool (*dropHandle)(quint64) = nullptr;

static MediaLibrary* loaded = nullptr;
static std::atomic_int copies = 0;

MediaObject::MediaObject(const media_library::Handle& handle)
    : m_id(handle.id())
    , m_drop(dropHandle)
{
}

MediaObject::~MediaObject()
{
    if (m_id)
        m_drop(m_id);
}

// The library calls this on threads of its own. A former copy may still have something to tell, and
// its numbers mean nothing any more.
template <bool isOdd>
void MediaLibrary::receive(const char* bytes, size_t size)
{
    Event event;
    if (copies % 2 != isOdd || !event.ParseFromArray(bytes, int(size)))
        return;
    for (const auto& record : event.log().records())
        qCDebug(mediaLog, "%s: %s", record.target().c_str(), record.message().c_str());
    if (event.video_stream().has_frame())
        return loaded->pass(event.video_stream());
    QMetaObject::invokeMethod(
        loaded, [event] { Q_EMIT loaded->told(event); }, Qt::QueuedConnection);
}

std::expected<void*, QString> MediaLibrary::open()
{
    // It is built for Node.js and can't be loaded without the names of Node's functions, of which
    // it calls none here.
    void* file = nullptr;
    for (const auto& [name, scope] : {std::pair(ORVO_MEDIA_FOLDER "/libnode_names.so", RTLD_GLOBAL),
             std::pair(ORVO_MEDIA_FOLDER "/libmedia.so", RTLD_LOCAL)}) {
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
    loaded = new MediaLibrary;
    if (!use(*opened)) {
        delete std::exchange(loaded, nullptr);
        return std::unexpected(u"The media library lacks its functions"_s);
    }
    return loaded;
}

std::expected<void*, QString> MediaLibrary::openAnother()
{
    // The loader knows files that it has loaded. This one stays open, so that no other gets its
    // name.
    QFile original(QStringLiteral(ORVO_MEDIA_FOLDER "/libmedia.so"));
    QFile copy;
    if (!original.open(QFile::ReadOnly)
        || !copy.open(memfd_create("libmedia.so", MFD_CLOEXEC), QFile::WriteOnly)
        || copy.write(original.readAll()) != original.size() || !copy.flush())
        return std::unexpected(u"The media library can't be copied"_s);
    void* file = dlopen(qPrintable(u"/proc/self/fd/%1"_s.arg(copy.handle())), RTLD_NOW);
    if (!file)
        return std::unexpected(QString::fromLocal8Bit(dlerror()));
    return file;
}

bool MediaLibrary::use(void* file)
{
    initialize = reinterpret_cast<decltype(initialize)>(dlsym(file, "livekit_ffi_initialize"));
    request = reinterpret_cast<decltype(request)>(dlsym(file, "livekit_ffi_request"));
    dropHandle = reinterpret_cast<decltype(dropHandle)>(dlsym(file, "livekit_ffi_drop_handle"));
    if (!initialize || !request || !dropHandle)
        return false;
    initialize(
        ++copies % 2 ? receive<true> : receive<false>, mediaLog().isDebugEnabled(), "cpp", "1");
    return true;
}

void MediaLibrary::pass(const media_library::VideoStreamEvent& event)
{
    const std::scoped_lock lock(m_mutex);
    const auto follower = m_followers.find(event.stream());
    if (follower != m_followers.end())
        follower->second(event.frame());
    else
        const MediaObject unused(event.frame().buffer().handle());
}

void MediaLibrary::follow(quint64 stream, PictureHandler handler)
{
    const std::scoped_lock lock(m_mutex);
    m_followers.insert_or_assign(stream, std::move(handler));
}

void MediaLibrary::unfollow(quint64 stream)
{
    const std::scoped_lock lock(m_mutex);
    m_followers.erase(stream);
}

media_library::Response MediaLibrary::ask(const media_library::Request& question) const
{
    const auto bytes = question.SerializeAsString();
    const char* answer = nullptr;
    size_t size = 0;
    const auto handle = request(bytes.data(), bytes.size(), &answer, &size);
    media_library::Response response;
    if (handle) {
        response.ParseFromArray(answer, int(size));
        dropHandle(handle);
    }
    return response;
}
