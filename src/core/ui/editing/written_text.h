#pragma once

#include <QQuickTextDocument>
#include <QtQml/qqmlregistration.h>

// What Qt's editors make of some characters in a plain text.
class WrittenText : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    using QObject::QObject;

    // With its non-breaking spaces, which the editors' own functions replace.
    Q_INVOKABLE static QString between(int start, int end, QQuickTextDocument* document);

    // Copied texts have object replacement characters in place of pictures. They hide their line.
    Q_INVOKABLE static void removeObjects(QQuickTextDocument* document);
};
