#pragma once

#include <QColor>
#include <QImage>
#include <QObject>
#include <QtQml/qqmlregistration.h>

class QJSEngine;
class QQmlEngine;
class QQuickImageProvider;

// Provides the program's icons, in their own colours or in a given one.
class IconPictures : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    // Adds the image provider for icons to the engine. create() does this, too, but a view may load
    // an icon by its URL before that.
    static void addProviderTo(QQmlEngine& engine);

    static IconPictures* create(QQmlEngine* engine, QJSEngine*);

    // With a transparent `tint`, the icon keeps its own colours.
    Q_INVOKABLE static QString url(const QString& icon, const QColor& tint);

    // Paints the icon in its own colours.
    QImage paint(const QString& icon, const QSize& pixels) const;

private:
    explicit IconPictures(QQuickImageProvider* provider)
        : m_provider(provider)
    {
    }

    QQuickImageProvider* m_provider; // owned by the engine
};
