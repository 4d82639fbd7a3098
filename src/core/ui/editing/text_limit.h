#pragma once

#include <QQuickTextDocument>
#include <QtQml/qqmlregistration.h>

// Keeps the text of a TextEdit short enough: what is too much of an insertion doesn't go in.
class TextLimit : public QObject {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QQuickTextDocument* document MEMBER m_source WRITE setDocument REQUIRED)
    // In characters, of which emoji may have several.
    Q_PROPERTY(int maximumLength MEMBER m_maximumLength REQUIRED)
    Q_PROPERTY(int length READ length NOTIFY lengthChanged)

public:
    using QObject::QObject;

    void setDocument(QQuickTextDocument* document);
    int length() const { return m_length; }

Q_SIGNALS:
    void lengthChanged();

private:
    void check();
    void removeBefore(int end, int excess, const QString& text);

    QQuickTextDocument* m_source = nullptr;
    int m_maximumLength = 0;
    int m_length = 0;
    int m_insertionEnd = 0; // of the last one
};
