#pragma once

#include <QColor>
#include <QImage>
#include <QObject>
#include <QtQml/qqmlregistration.h>

class QJSEngine;
class QQmlEngine;
class QQuickImageProvider;

// Tells images where to take the program's icons from, in their own colours or in a given one.
class IconPictures : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    // Gives the engine the provider that paints the icons. Views that use it without this type need
    // this first.
    static void addProviderTo(QQmlEngine& engine);

    static IconPictures* create(QQmlEngine* engine, QJSEngine*);

    // A transparent colour leaves the icon its own ones.
    Q_INVOKABLE static QString url(const QString& icon, const QColor& tint);

    // At once, in its own colours.
    QImage paint(const QString& icon, const QSize& pixels) const;

private:
    explicit IconPictures(QQuickImageProvider* provider)
        : m_provider(provider)
    {
    }

    QQuickImageProvider* m_provider; // the engine's
};
