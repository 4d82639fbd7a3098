#include "core/platform/spell_dict.h"

#include "core/async/background.h"

#include <QFile>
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
    // An encoder can't be used again after a character that the encoding lacks.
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
