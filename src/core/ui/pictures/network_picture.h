#pragma once

#include "core/async/owned_stop.h"
#include "core/pictures/pictures.h"
#include "core/ui/pictures/picture_item.h"

// Shows a picture from the network, decoded in the size of the item. The old version stays until
// the new one is loaded. An animated picture moves only while it is in view.
class NetworkPicture : public PictureItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString address MEMBER m_address NOTIFY sourceChanged)
    Q_PROPERTY(bool isAvatar MEMBER m_isAvatar NOTIFY sourceChanged)
    Q_PROPERTY(int version MEMBER m_version NOTIFY sourceChanged)
    Q_PROPERTY(qreal cornerRadius MEMBER m_cornerRadius NOTIFY sourceChanged)
    Q_PROPERTY(qreal magnification MEMBER m_magnification NOTIFY sourceChanged)
    Q_PROPERTY(bool isCropped MEMBER m_isCropped NOTIFY sourceChanged)
    Q_PROPERTY(bool isRoundBelow MEMBER m_isRoundBelow NOTIFY sourceChanged)
    Q_PROPERTY(Status status READ status NOTIFY statusChanged)
    Q_PROPERTY(QRectF paintedRect READ paintedRect NOTIFY paintedRectChanged)

public:
    enum Status { Loading, Ready, Failed };
    Q_ENUM(Status)

    explicit NetworkPicture(QQuickItem* parent = nullptr);

    Status status() const { return m_status; }

    // The part of the item that the picture covers.
    QRectF paintedRect() const;

    Q_INVOKABLE void reload();

Q_SIGNALS:
    void sourceChanged();
    void statusChanged();
    void paintedRectChanged();

protected:
    void updatePolish() override;
    void itemChange(ItemChange change, const ItemChangeData& data) override;
    void geometryChange(const QRectF& next, const QRectF& previous) override;
    QRectF target() const override { return paintedRect(); }

private:
    Subscription follow();
    void show(const ShownPicture& picture);
    void show(const QImage& image, Status status);
    void animate();
    void showNextImage();
    bool isInView() const;

    QString m_address;
    bool m_isAvatar = false;
    int m_version = 0;
    qreal m_cornerRadius = 0;
    qreal m_magnification = 1; // how much the item is enlarged on the screen
    bool m_isCropped = true;
    bool m_isRoundBelow = true;
    Status m_status = Loading;
    PictureSource m_source;
    PictureForm m_form;
    std::shared_ptr<Pictures> m_pictures;
    Subscription m_picture;
    bool m_isLoaded = false;
    QSize m_movingSize;
    std::shared_ptr<OwnedStop> m_request; // cancels the animation when it is destroyed
    std::shared_ptr<MovingPicture> m_animation;
    Subscription m_nextImage;
};
