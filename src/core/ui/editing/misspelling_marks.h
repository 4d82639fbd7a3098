#pragma once

#include "core/async/stream.h"
#include "core/ui/editing/spell_checker.h"

#include <QQuickPaintedItem>
#include <QQuickTextDocument>

class QTextBlock;
class QTextLayout;

// Draws red waves below misspelt words. It covers the part of a TextEdit that is in sight.
class MisspellingMarks : public QQuickPaintedItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QQuickTextDocument* document MEMBER m_source WRITE setDocument REQUIRED)
    // Where the document's first line begins.
    Q_PROPERTY(qreal documentY MEMBER m_documentY NOTIFY documentYChanged)

public:
    explicit MisspellingMarks(QQuickItem* parent = nullptr);

    void setDocument(QQuickTextDocument* document);
    void paint(QPainter* painter) override;

protected:
    void updatePolish() override;

Q_SIGNALS:
    void documentYChanged();

private:
    // What lies between these places is checked anew when it is in sight.
    void forget(int start, int end);
    std::vector<QTextBlock> blocksInSight() const;
    void mark(const TextRange& word, const QTextLayout& paragraph, QPainter& painter) const;

    QQuickTextDocument* m_source = nullptr;
    QPointer<QTextDocument> m_document;
    std::unique_ptr<SpellChecker> m_checker; // nothing until its words are read
    qreal m_documentY = 0;
    std::optional<Subscription> m_words;
};
