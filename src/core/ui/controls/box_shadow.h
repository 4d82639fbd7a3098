#pragma once

#include "core/ui/theme/dialog_themes.h"

#include <QQuickItem>

// The shadow of a box of this item's place and size. It lies under the box and reaches beyond it.
class BoxShadow : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(ShadowSpec shadow MEMBER m_shadow NOTIFY changed)
    Q_PROPERTY(qreal radius MEMBER m_radius NOTIFY changed)
    // From 0, no shadow, to 1: scales its size, distance and colour.
    Q_PROPERTY(qreal strength MEMBER m_strength NOTIFY changed)

public:
    explicit BoxShadow(QQuickItem* parent = nullptr);

Q_SIGNALS:
    void changed();

protected:
    QSGNode* updatePaintNode(QSGNode* node, UpdatePaintNodeData*) override;
    void geometryChange(const QRectF& next, const QRectF& previous) override;

private:
    ShadowSpec m_shadow;
    qreal m_radius = 0;
    qreal m_strength = 1;
};
