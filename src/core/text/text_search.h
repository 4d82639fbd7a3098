#pragma once

#include <QString>

#ifndef Q_MOC_RUN
#include <optional>
#include <vector>
#endif

// A text without its case and accents: "Ł" gives "l", "ß" "ss".
QString foldedText(const QString& text);

// A part of a text, in whole letters.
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

    // The first place at or after `from`. An empty pattern is nowhere.
    std::optional<TextRange> find(const SearchableText& pattern, qsizetype from = 0) const;
    bool contains(const SearchableText& pattern) const { return find(pattern).has_value(); }

    const QString& folded() const { return m_folded; }

private:
    // Where a folded character comes from.
    struct Origin {
        int start = 0;
        int length = 0;
        char32_t letter = 0; // in lower case, with its accent
        bool isAccented = false;
    };

    QString m_folded;
    std::vector<Origin> m_origins;
};
