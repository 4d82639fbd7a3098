#pragma once

#include "core/platform/files/platform_file.h"

#include <QImage>
#include <QObject>

// Makes a film of the given pictures and of what the microphone hears. It is an MP4 file that only
// this program sees, and is gone with the last copy of it, however the program ends.
class FilmRecorder : public QObject {
    Q_OBJECT
public:
    using QObject::QObject;
    ~FilmRecorder() override { stop(); }

    // The pictures must all have this size. The file needs room in this folder.
    void start(const QString& folder, QSize size);
    void add(const QImage& picture);
    void finish();

    // Drops what isn't finished.
    void stop();

Q_SIGNALS:
    void begun();
    void finished(const PlatformAbstractFile& film);
    void microphoneRefused(); // there is none, or it can't be opened
    void failed(); // such as on a full disk

private:
    struct Film;

    std::shared_ptr<Film> m_film;
    bool m_hasBegun = false;
};
