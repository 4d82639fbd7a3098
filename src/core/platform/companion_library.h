#pragma once

#include "core/async/task.h"

#include <QByteArray>
#include <QRect>
#include <QString>

#ifndef Q_MOC_RUN
#include <expected>
#endif

class Hunspell;

// The words of one language.
class SpellDict {
public:
    SpellDict(const QString& affixFile, const QString& wordFile);
    ~SpellDict();

    bool spellCheckWord(const QString& word);

private:
    std::unique_ptr<Hunspell> m_words;
    QByteArray m_encoding; // each dictionary has its own
};

// The Polish words for "pl", the English ones for every other language. Nothing when they are not
// installed. They are read off the UI thread.
Task<std::shared_ptr<SpellDict>> createSpellDictionary(QString languageCode);

// Why a picture could not be used.
struct PictureError {
    QString message;
};

using PictureResult = std::expected<QByteArray, PictureError>;

// The picture as a JPEG file. This and the next run off the UI thread.
Task<PictureResult> compressImageNative(QByteArray image);

// A part of the picture, scaled to the given size, as a PNG file.
Task<PictureResult> cropImageNative(QByteArray image, QRect part, QSize size);
