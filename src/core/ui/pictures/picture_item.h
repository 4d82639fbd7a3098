#pragma once

#include <QImage>
#include <QQuickItem>

// Shows an image that is in memory.
class PictureItem : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QImage image READ image WRITE setImage NOTIFY imageChanged)

public:
    explicit PictureItem(QQuickItem* parent = nullptr);

    const QImage& image() const { return m_image; }
    void setImage(const QImage& image);

Q_SIGNALS:
    void imageChanged();

protected:
    // Where the image is drawn.
    virtual QRectF target() const { return boundingRect(); }

    QSGNode* updatePaintNode(QSGNode* old, UpdatePaintNodeData* data) override;

private:
    QImage m_image;
    bool m_isImageNew = false;
};
