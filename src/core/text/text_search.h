#pragma once

#include <QString>

#ifndef Q_MOC_RUN
#include <optional>
#endif

// A text without its case and accents: "Ł" gives "l", "ß" "ss".
QString foldedText(const QString& text);

// A part of a text that contains only whole letters.
struct TextRange {
    qsizetype start = 0;
    qsizetype length = 0;

    bool operator==(const TextRange&) const = default;
};

// A text that is searched without regard to case. A letter without an accent also finds those with
// one: "lodz" finds "Łódź", but "łódź" doesn't find "Lodz".
class SearchableText {
public:
    explicit SearchableText(const QString& text);

    // The first match. An empty pattern has none.
    std::optional<TextRange> find(const SearchableText& pattern) const;
    bool contains(const SearchableText& pattern) const;

    const QString& folded() const { return m_folded; }

private:
    QString m_text;
    QString m_folded;
    bool m_isAccented = false;
};
