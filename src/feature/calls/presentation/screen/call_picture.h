#pragma once

#include "core/async/stream.h"
#include "feature/calls/domain/call_room.h"

#include <QQuickItem>

// Shows the pictures of a track of the active call. The server sends them only while they are
// visible.
class CallPictureView : public QQuickItem {
    Q_OBJECT
    QML_NAMED_ELEMENT(CallPicture)
    Q_PROPERTY(QString track MEMBER m_track NOTIFY trackChanged)
    Q_PROPERTY(bool isMirrored MEMBER m_isMirrored NOTIFY looksChanged)
    // If false, the picture fills the view and is cropped.
    Q_PROPERTY(bool showsWhole MEMBER m_showsWhole NOTIFY looksChanged)
    Q_PROPERTY(bool hasPicture READ hasPicture NOTIFY hasPictureChanged)

public:
    explicit CallPictureView(QQuickItem* parent = nullptr);

    bool hasPicture() const { return !m_picture.picture.isNull(); }

Q_SIGNALS:
    void trackChanged();
    void looksChanged();
    void hasPictureChanged();

protected:
    void itemChange(ItemChange change, const ItemChangeData& data) override;
    void geometryChange(const QRectF& next, const QRectF& previous) override;
    QSGNode* updatePaintNode(QSGNode* old, UpdatePaintNodeData* data) override;

private:
    QSize wantedSize() const;
    void follow();
    void stop();
    void show(const CallPicture& picture);

    QString m_track;
    bool m_isMirrored = false;
    bool m_showsWhole = false;
    CallPicture m_picture;
    bool m_isNew = false; // m_picture has no texture yet
    std::shared_ptr<CallRoom> m_room;
    QSize m_followedSize; // invalid: no track is followed
    Subscription m_pictures;
    Subscription m_meeting;
};
