#pragma once

#include "core/async/stream.h"
#include "feature/calls/domain/call_room.h"

#include <QQuickItem>

// The moving picture that somebody in the active call sends. It fills the item.
class CallPictureView : public QQuickItem {
    Q_OBJECT
    QML_NAMED_ELEMENT(CallPicture)
    Q_PROPERTY(QString track MEMBER m_track NOTIFY trackChanged)

public:
    explicit CallPictureView(QQuickItem* parent = nullptr);

Q_SIGNALS:
    void trackChanged();

protected:
    QSGNode* updatePaintNode(QSGNode* old, UpdatePaintNodeData* data) override;

private:
    void follow();

    QString m_track;
    QImage m_picture;
    std::shared_ptr<CallRoom> m_room;
    Subscription m_pictures;
    Subscription m_meeting;
};
