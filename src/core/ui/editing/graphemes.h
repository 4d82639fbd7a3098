#pragma once

#include <QObject>
#include <QtQml/qqmlregistration.h>

// Letters as people see them, which may consist of several characters.
class Graphemes : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    // Where the letter begins that ends at this position.
    Q_INVOKABLE static int startBefore(const QString& text, int position);
};
