/*
 * Writes a download to a file that has no name or a hidden one, and moves it to its visible name
 * at the end. The constructor opens the file, write() appends to it, and keep() must come last.
 * m_hiddenPath connects the steps: while it is set, the destructor deletes that file, so an
 * abandoned download leaves nothing behind.
 */
#include "feature/attachments/infrastructure/downloaded_file.h"

#include "feature/attachments/domain/file_names.h"

#include <QDir>
#include <QUuid>

#include <fcntl.h>
#include <unistd.h>

using namespace Qt::StringLiterals;

static constexpr mode_t usualPermissions = 0666; // reduced by the user's umask

static int openFile(const QString& path, int flags)
{
    return ::open(QFile::encodeName(path).constData(), flags | O_CLOEXEC, usualPermissions);
}

DownloadedFile::DownloadedFile(QString folder, QString name)
    : m_folder(std::move(folder))
    , m_name(std::move(name))
{
    QDir().mkpath(m_folder);
    int file = openFile(m_folder, O_TMPFILE | O_WRONLY);
    if (file < 0) { // the file system doesn't support O_TMPFILE
        m_hiddenPath = m_folder + u"/."_s + QUuid::createUuid().toString(QUuid::Id128) + u".part"_s;
        file = openFile(m_hiddenPath, O_CREAT | O_EXCL | O_WRONLY);
    }
    // If both attempts failed, m_file stays closed, and write() and keep() return false. Without a
    // buffer in QFile, fsync() in keep() covers all the bytes written.
    if (file >= 0)
        m_file.open(file, QFile::WriteOnly | QFile::Unbuffered, QFile::AutoCloseHandle);
}

DownloadedFile::~DownloadedFile()
{
    if (!m_hiddenPath.isEmpty())
        QFile::remove(m_hiddenPath);
}

bool DownloadedFile::write(const QByteArray& bytes)
{
    return m_file.write(bytes) == bytes.size();
}

bool DownloadedFile::linkToHiddenPath()
{
    if (!m_hiddenPath.isEmpty())
        return true;
    const QString path = m_folder + u"/."_s + QUuid::createUuid().toString(QUuid::Id128);
    // This entry is a symbolic link to the open file. Without AT_SYMLINK_FOLLOW, linkat() would
    // try to link the entry itself.
    const QByteArray opened = "/proc/self/fd/" + QByteArray::number(m_file.handle());
    if (linkat(AT_FDCWD, opened.constData(), AT_FDCWD, QFile::encodeName(path).constData(),
            AT_SYMLINK_FOLLOW)
        != 0)
        return false;
    m_hiddenPath = path;
    return true;
}

bool DownloadedFile::keep()
{
    // A network drive may report only now that it is full.
    if (!m_file.isOpen() || fsync(m_file.handle()) != 0 || !linkToHiddenPath())
        return false;
    for (int number = 0;; ++number) {
        const QString path = m_folder + u'/' + numberedFileName(m_name, number);
        const int placeholder = openFile(path, O_CREAT | O_EXCL | O_WRONLY); // reserves the name
        // Only a taken name leads to the next number. Other errors, such as a folder that isn't
        // writable, would repeat forever.
        if (placeholder < 0 && errno == EEXIST)
            continue;
        if (placeholder < 0)
            return false;
        close(placeholder);
        // rename() replaces an existing file without asking. The placeholder ensures that this is
        // an empty file created here and not one of the user's.
        const bool isKept = std::rename(QFile::encodeName(m_hiddenPath).constData(),
                                QFile::encodeName(path).constData())
            == 0;
        if (isKept)
            m_hiddenPath.clear();
        else
            QFile::remove(path);
        return isKept;
    }
}
