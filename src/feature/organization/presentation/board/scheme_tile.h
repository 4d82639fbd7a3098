#pragma once

#include "feature/organization/domain/organization_scheme.h"

#include <QColor>
#include <QRectF>

// How much of a scheme is shown, and whether it can be edited.
namespace SchemeViewType {
Q_NAMESPACE
QML_ELEMENT

enum Type { EditableView, PreviewMinimized, PreviewMaximized };
Q_ENUM_NS(Type)
} // namespace SchemeViewType

// A tile of the board: a group's header, a person, or the button below a group's people.
struct SchemeTile {
    Q_GADGET
    QML_VALUE_TYPE(schemeTile)
    Q_PROPERTY(QRectF place MEMBER place)
    Q_PROPERTY(QColor color MEMBER color)
    Q_PROPERTY(QColor hoverColor MEMBER hoverColor)
    Q_PROPERTY(QString name MEMBER name)
    Q_PROPERTY(qint64 groupId MEMBER groupId)
    Q_PROPERTY(QString groupName MEMBER groupName)
    Q_PROPERTY(QString groupPath MEMBER groupPath)
    Q_PROPERTY(bool hasGroups MEMBER hasGroups)
    Q_PROPERTY(bool hasPeople MEMBER hasPeople)
    Q_PROPERTY(qint64 personId MEMBER personId)
    Q_PROPERTY(bool isBlocked MEMBER isBlocked)
    Q_PROPERTY(bool isNumberKnown MEMBER isNumberKnown)
    Q_PROPERTY(QString qvNumber MEMBER qvNumber)

public:
    enum Kind { Group, Person, Ending };

    Kind kind = Group;
    QRectF place;
    QColor color; // the group's color
    QColor hoverColor;
    QString name; // of the group or the person
    qint64 groupId = 0;
    QString groupName;
    QString groupPath;
    bool hasGroups = false;
    bool hasPeople = false;
    qint64 personId = 0;
    bool isBlocked = false;
    bool isNumberKnown = false;
    QString qvNumber;

    // Unique among the tiles of one kind. It includes the group, because the sample people of a
    // template have the same ids in every group.
    std::pair<qint64, qint64> key() const { return {groupId, personId}; }

    // Whether both are tiles of the same item, even if they differ in position or content.
    Q_INVOKABLE bool isSame(const SchemeTile& other) const
    {
        return kind == other.kind && key() == other.key();
    }

    bool operator==(const SchemeTile&) const = default;
};
