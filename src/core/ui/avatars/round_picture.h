#pragma once

#include <QImage>
#include <QQuickItem>

// Shows a round picture from the network at the sharpness of its screen.
class RoundPicture : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString address MEMBER m_address NOTIFY sourceChanged)
    Q_PROPERTY(int version MEMBER m_version NOTIFY sourceChanged)
    Q_PROPERTY(Status status READ status NOTIFY statusChanged)

public:
    enum Status { Loading, Ready, Failed };
    Q_ENUM(Status)

    explicit RoundPicture(QQuickItem* parent = nullptr);

    Status status() const { return m_status; }

Q_SIGNALS:
    void sourceChanged();
    void statusChanged();

protected:
    void updatePolish() override;
    void itemChange(ItemChange change, const ItemChangeData& data) override;
    void geometryChange(const QRectF& next, const QRectF& previous) override;
    QSGNode* updatePaintNode(QSGNode* old, UpdatePaintNodeData* data) override;

private:
    void show(const QImage& picture, Status status);

    QString m_address;
    int m_version = 0;
    Status m_status = Loading;
    QImage m_picture;
    int m_request = 0; // an answer to an older one is too late
};
