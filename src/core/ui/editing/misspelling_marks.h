#pragma once

#include "core/async/stream.h"
#include "core/ui/editing/spell_checker.h"

#include <QQuickPaintedItem>
#include <QQuickTextDocument>

class QTextBlock;
class QTextLayout;

// Draws red waves below misspelt words. Must cover the visible part of a TextEdit.
class MisspellingMarks : public QQuickPaintedItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QQuickTextDocument* document MEMBER m_source WRITE setDocument REQUIRED)
    // The y coordinate of the document's first line.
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
    // Marks the text between two positions as unchecked. It is checked again once it is visible.
    void invalidate(int start, int end);
    std::vector<QTextBlock> visibleBlocks() const;
    void mark(const TextRange& word, const QTextLayout& paragraph, QPainter& painter) const;

    QQuickTextDocument* m_source = nullptr;
    QPointer<QTextDocument> m_document;
    std::unique_ptr<SpellChecker> m_checker; // null until the dictionary is loaded
    qreal m_documentY = 0;
    std::optional<Subscription> m_words;
};
