#include "core/platform/companion_library.h"

#include "core/async/background.h"

#include <QBuffer>
#include <QFile>
#include <QImageReader>
#include <QImageWriter>
#include <QPainter>
#include <QStringEncoder>

#include <hunspell/hunspell.hxx>

using namespace Qt::StringLiterals;

SpellDict::SpellDict(const QString& affixFile, const QString& wordFile)
    : m_words(std::make_unique<Hunspell>(
          QFile::encodeName(affixFile).constData(), QFile::encodeName(wordFile).constData()))
    , m_encoding(m_words->get_dict_encoding().c_str())
{
}

SpellDict::~SpellDict() = default;

bool SpellDict::spellCheckWord(const QString& word)
{
    // A new one for each word: after a letter that the encoding lacks, it fails for good.
    QStringEncoder encoder(m_encoding.constData());
    const QByteArray encoded = encoder(word);
    return !encoder.hasError() && m_words->spell(encoded.toStdString());
}

Task<std::shared_ptr<SpellDict>> createSpellDictionary(QString languageCode)
{
    const QString name
        = u"/usr/share/hunspell/"_s + (languageCode == u"pl" ? u"pl_PL"_s : u"en_US"_s);
    co_return co_await runInBackground([name]() -> std::shared_ptr<SpellDict> {
        const QString affixFile = name + u".aff"_s;
        const QString wordFile = name + u".dic"_s;
        if (!QFile::exists(affixFile) || !QFile::exists(wordFile))
            return nullptr;
        return std::make_shared<SpellDict>(affixFile, wordFile);
    });
}

// Reads the picture, lets `edit` make another of it and writes that.
template <std::invocable<const QImage&> Edit>
static PictureResult edited(QByteArray image, const char* format, Edit edit)
{
    QBuffer source(&image);
    QImageReader reader(&source);
    reader.setAutoTransform(true); // photographs are turned by a note in the file
    const QImage picture = reader.read();
    if (picture.isNull())
        return std::unexpected(PictureError{reader.errorString()});

    QByteArray bytes;
    QBuffer target(&bytes);
    QImageWriter writer(&target, format);
    if (!writer.write(edit(picture)))
        return std::unexpected(PictureError{writer.errorString()});
    return bytes;
}

// JPEG has no transparency: without this, what is transparent turns black.
static QImage onWhite(const QImage& picture)
{
    QImage opaque(picture.size(), QImage::Format_RGB32);
    opaque.fill(Qt::white);
    QPainter(&opaque).drawImage(0, 0, picture);
    return opaque;
}

Task<PictureResult> compressImageNative(QByteArray image)
{
    co_return co_await runInBackground([image] { return edited(image, "jpeg", onWhite); });
}

Task<PictureResult> cropImageNative(QByteArray image, QRect part, QSize size)
{
    co_return co_await runInBackground([=] {
        return edited(image, "png", [=](const QImage& picture) {
            return picture.copy(part).scaled(size, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
        });
    });
}
