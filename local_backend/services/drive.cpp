#include "services.h"

#include <QMimeDatabase>

using namespace Qt::StringLiterals;

static Reply fileReply(const QString& path)
{
    if (path.isEmpty())
        return errorReply(404, notAuthorized, u"There is no such file"_s);
    return {.type = QMimeDatabase().mimeTypeForFile(path).name().toLatin1(),
        .body = {},
        .headers = {{"x-content-type-options", "nosniff"}},
        .file = path};
}

void addDrive(Backend& backend)
{
    const auto ownerOf = [&](const Request& request) {
        const auto* account = backend.callerOf(request);
        return account ? account->number : 0;
    };

    backend.rest.route(
        "PUT", u"/drive/me/sfpfile/OUTBOX/([^/]+)"_s, [=, &backend](const Request& request) {
            const auto owner = ownerOf(request);
            if (owner == 0)
                return errorReply(401, notAuthorized, u"Whose drive is it?"_s);
            const auto name = backend.drive.store(owner, request.parts[0], request);
            if (!name)
                return errorReply(507, rejected, u"The file can't be stored"_s);
            Reply reply;
            reply.headers["x-qved-target-path"] = "/OUTBOX/" + QUrl::toPercentEncoding(*name);
            return reply;
        });

    backend.rest.route("PUT", u"/drive/me/publink"_s, [=, &backend](const Request& request) {
        const auto source = QUrl::fromPercentEncoding(request.headers.value("x-qved-source-uri"));
        static const auto outbox = u"/me/file/OUTBOX/"_s;
        const auto name = source.startsWith(outbox) ? source.mid(outbox.size()) : QString();
        const auto id = backend.drive.publish(ownerOf(request), name);
        if (!id)
            return errorReply(404, rejected, u"There is no such file"_s);
        const FileLink link{QString::fromLatin1(request.headers.value("host")), *id, name};
        Reply reply;
        reply.headers["x-qved-publink-managed-link"] = link.publicLink().toLatin1();
        return reply;
    });

    backend.rest.route("GET", u"/files/(\\w+)/[^/]+"_s, [&](const Request& request) {
        return fileReply(backend.drive.published(request.parts[0]));
    });

    backend.rest.route("GET", u"/direct/(\\w+)/[^/]+"_s, [&](const Request& request) {
        const bool isFromClient = request.headers.value("x-qved-direct-download") == "true"
            && !request.headers.contains("authorization");
        if (!isFromClient)
            return errorReply(403, notAuthorized, u"This link is for downloads"_s);
        return fileReply(backend.drive.published(request.parts[0]));
    });
}
