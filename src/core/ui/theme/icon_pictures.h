#pragma once

#include <QColor>
#include <QObject>
#include <QtQml/qqmlregistration.h>

class QJSEngine;
class QQmlEngine;

// Tells images where to take the program's icons from, in their own colours or in a given one.
class IconPictures : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    // Gives the engine the provider that paints the icons.
    static IconPictures* create(QQmlEngine* engine, QJSEngine*);

    // A transparent colour leaves the icon its own ones.
    Q_INVOKABLE QString url(const QString& icon, const QColor& tint) const;

private:
    IconPictures() = default;
};
