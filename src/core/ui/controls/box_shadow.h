#pragma once

#include "core/ui/theme/dialog_themes.h"

#include <QQuickItem>

// Draws the shadow of a box that has the same geometry as this item. Declare it before the box, so
// that it is drawn behind the box.
class BoxShadow : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(ShadowSpec shadow MEMBER m_shadow NOTIFY changed)
    Q_PROPERTY(qreal radius MEMBER m_radius NOTIFY changed)
    // Scales the size, offset and opacity of the shadow, from 0 (no shadow) to 1.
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
