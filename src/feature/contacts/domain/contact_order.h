#pragma once

#include <QString>

#ifndef Q_MOC_RUN
#include <compare>
#include <vector>
#endif

// Where a name stands among others: word by word, without accents, numbers by their value and after
// words. Names that differ in accents or case alone stand as written.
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
    };

    std::vector<Word> m_words;
    QString m_written;
};
