#pragma once

#include <QImage>
#include <QQuickPaintedItem>

// A small picture of a window or a screen. It fills the item, which has round corners.
class ScreenThumbnail : public QQuickPaintedItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QImage picture MEMBER m_picture NOTIFY pictureChanged)

public:
    explicit ScreenThumbnail(QQuickItem* parent = nullptr);

    void paint(QPainter* painter) override;

Q_SIGNALS:
    void pictureChanged();

private:
    QImage m_picture;
};
