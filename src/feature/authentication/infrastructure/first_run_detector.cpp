#include "feature/authentication/domain/first_run_detector.h"

#include "core/log/log.h"
#include "core/platform/files/replace_file.h"

#include <QFile>
#include <QUuid>

using namespace Qt::StringLiterals;

// Returns an empty text if there is no stamp and none can be written.
static QString readOrCreateStamp(const QString& path)
{
    QFile stamp(path);
    if (stamp.open(QIODevice::ReadOnly))
        return QString::fromLatin1(stamp.readAll());
    const QString created = QUuid::createUuid().toString(QUuid::WithoutBraces);
    return replaceFile(path, created.toLatin1()) ? created : QString();
}

Task<bool> FirstRunDetector::detectFirstRun()
{
    const QString key = u"app_creation_date_key"_s;
    const QString stamp = readOrCreateStamp(m_folders->support + u"/installation"_s);
    const auto known = co_await m_secrets->read(key);
    if (stamp.isEmpty() || !known) {
        logWarning(u"Can't tell whether this is the first run"_s);
        co_return false;
    }
    bool isFirstRun = *known != stamp;
    // If the new stamp is kept only in memory, the keyring may just be busy and still contain the
    // old one. That doesn't count as a first run.
    if (isFirstRun) {
        const auto written = co_await m_secrets->write(key, stamp);
        isFirstRun = written && m_secrets->isPersistent();
    }
    logInfo(u"isFirstRun: %1"_s.arg(isFirstRun ? u"true" : u"false"));
    co_return isFirstRun;
}
