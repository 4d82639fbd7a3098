#pragma once

#include <QQuickTextDocument>
#include <QtQml/qqmlregistration.h>

// Limits the length of a TextEdit's text. If an inserted text is too long, only its beginning is
// inserted.
class TextLimit : public QObject {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QQuickTextDocument* document MEMBER m_source WRITE setDocument REQUIRED)
    // In Unicode characters. An emoji may consist of several.
    Q_PROPERTY(int maxLength MEMBER m_maxLength REQUIRED)
    Q_PROPERTY(int length READ length NOTIFY lengthChanged)

public:
    using QObject::QObject;

    void setDocument(QQuickTextDocument* document);
    int length() const { return m_length; }

Q_SIGNALS:
    void lengthChanged();

private:
    void check();
    void shorten(const QString& text, int excess) const;

    QQuickTextDocument* m_source = nullptr;
    int m_maxLength = 0;
    QString m_text; // the text before the last edit
    int m_length = 0;
};
