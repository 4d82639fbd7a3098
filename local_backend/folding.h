#pragma once

#include <QString>

// Returns the text in lower case, without Polish accents and with normal instead of non-breaking
// spaces, so that "lodz" finds "Łódź".
inline QString folded(const QString& text)
{
    using namespace Qt::StringLiterals;
    static const QString letters = u"ąćęłńóśźż\u00a0"_s;
    static const QString plain = u"acelnoszz "_s;
    QString result = text.toLower();
    for (QChar& letter : result) {
        const qsizetype known = letter < u'\x80' ? -1 : letters.indexOf(letter);
        if (known >= 0)
            letter = plain[known];
    }
    return result;
}
