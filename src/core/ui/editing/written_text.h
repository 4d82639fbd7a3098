#pragma once

#include <QQuickTextDocument>
#include <QtQml/qqmlregistration.h>

// Corrects how Qt's editors treat some characters of plain texts.
class WrittenText : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    using QObject::QObject;

    // Keeps non-breaking spaces, which the editors' own functions replace.
    Q_INVOKABLE static QString between(int start, int end, QQuickTextDocument* document);

    // Removes the object replacement characters that copied texts contain in place of pictures. Qt
    // would hide the lines with these characters.
    Q_INVOKABLE static void removeObjects(QQuickTextDocument* document);
};
