#pragma once

#include <QString>

#ifndef Q_MOC_RUN
#include <optional>
#endif

// Returns the text in lower case without accents: "Ł" becomes "l", and "ß" becomes "ss".
QString foldedText(const QString& text);

// A range of a text, in QChars.
struct TextRange {
    qsizetype start = 0;
    qsizetype length = 0;

    bool operator==(const TextRange&) const = default;
};

// A text to search in, or a pattern to search for. Case is ignored. A letter without an accent also
// matches accented letters: "lodz" finds "Łódź", but "łódź" doesn't find "Lodz".
class SearchableText {
public:
    explicit SearchableText(const QString& text);

    // The first match, extended to whole letters. An empty pattern matches nothing.
    std::optional<TextRange> find(const SearchableText& pattern) const;
    bool contains(const SearchableText& pattern) const;

    const QString& folded() const { return m_folded; }

private:
    QString m_text;
    QString m_folded;
    bool m_isAccented = false;
};
