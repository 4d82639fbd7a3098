#pragma once

#include <QString>

#ifndef Q_MOC_RUN
#include <compare>
#include <vector>
#endif

// The sort key of a name. Names are compared word by word. Numbers are compared by value and sort
// after other words. Accents only count if two words are the same without them.
class ContactOrder {
public:
    explicit ContactOrder(const QString& name);

    std::strong_ordering operator<=>(const ContactOrder& other) const;
    bool operator==(const ContactOrder& other) const { return (*this <=> other) == nullptr; }

private:
    struct Word {
        bool isNumber = false;
        qint64 number = 0;
        QString folded;
        QString written;

        std::strong_ordering operator<=>(const Word& other) const;
        bool operator==(const Word& other) const { return (*this <=> other) == nullptr; }
    };

    std::vector<Word> m_words;
};
