#pragma once

#include "core/platform/files/platform_file.h"

#include <QImage>
#include <QObject>

// Records a film from the added pictures and the microphone. The MP4 file has no name, so that only
// this program can read it. It is deleted with the last copy of the PlatformAbstractFile, even if
// the program crashes.
class FilmRecorder : public QObject {
    Q_OBJECT
public:
    using QObject::QObject;
    ~FilmRecorder() override { stop(); }

    // Creates the file in `folder`. All pictures must have this size.
    void start(const QString& folder, QSize size);
    void add(const QImage& picture);
    void finish();

    // Drops an unfinished film.
    void stop();

Q_SIGNALS:
    void begun();
    void finished(const PlatformAbstractFile& film);
    void microphoneRefused(); // there is no microphone, or it can't be opened
    void failed(); // for example because the disk is full

private:
    struct Film;

    std::shared_ptr<Film> m_film;
    bool m_hasBegun = false;
};
