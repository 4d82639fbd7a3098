#pragma once

#include <QObject>
#include <QtQml/qqmlregistration.h>

// Characters as users see them, which may consist of several QChars.
class Graphemes : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    // The start of the visible character that ends at `position`.
    Q_INVOKABLE static int startBefore(const QString& text, int position);
};
