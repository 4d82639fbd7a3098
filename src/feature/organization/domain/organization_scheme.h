#pragma once

#include <QObject>
#include <QtQml/qqmlregistration.h>

#ifndef Q_MOC_RUN
#include <memory>
#include <vector>
#endif

struct SchemePerson {
    qint64 id = 0;
    QString name;
    QString surname;
    QString pseudonym;
    QString label;
    bool blocked = false;

    // The name and surname, or else the pseudonym, or else the label.
    QString displayName() const;

    bool operator==(const SchemePerson&) const = default;
};

// A group has subgroups or people, never both.
struct SchemeGroup {
    qint64 id = 0;
    QString name;
    std::vector<SchemeGroup> groups = {};
    std::vector<SchemePerson> people = {};

    bool isEmpty() const { return groups.empty() && people.empty(); }

    bool operator==(const SchemeGroup&) const = default;
};

using SchemeGroups = std::vector<SchemeGroup>;

// The groups and people of a company or of a template. Copies share their data.
class OrganizationScheme {
    Q_GADGET
    QML_VALUE_TYPE(organizationScheme)
    Q_PROPERTY(bool isEmpty READ isEmpty)
    Q_PROPERTY(int peopleCount READ peopleCount)

public:
    OrganizationScheme() = default;
    explicit OrganizationScheme(SchemeGroups groups);

    const SchemeGroups& groups() const { return *m_groups; }
    bool isEmpty() const { return m_groups->empty(); }
    int peopleCount() const { return m_peopleCount; }

    // True only for copies of the same scheme, not for equal contents.
    bool operator==(const OrganizationScheme&) const = default;

private:
    std::shared_ptr<const SchemeGroups> m_groups = noGroups();
    int m_peopleCount = 0;

    static std::shared_ptr<const SchemeGroups> noGroups();
};

// A scheme that a new company can start with. The people in it are samples.
struct SchemeTemplate {
    Q_GADGET
    QML_VALUE_TYPE(schemeTemplate)
    Q_PROPERTY(qint64 id MEMBER id)
    Q_PROPERTY(QString name MEMBER name)
    Q_PROPERTY(OrganizationScheme scheme MEMBER scheme)

public:
    qint64 id = 0;
    QString name;
    OrganizationScheme scheme;

    bool operator==(const SchemeTemplate&) const = default;
};

// Null if there is no such group.
const SchemeGroup* findGroup(const SchemeGroups& groups, qint64 id);
SchemeGroup* findGroup(SchemeGroups& groups, qint64 id);
const SchemeGroup* groupOfPerson(const SchemeGroups& groups, qint64 personId);
SchemeGroup* groupOfPerson(SchemeGroups& groups, qint64 personId);

// The names from the outermost group down to this one: "Production / Paint shop".
QString groupPath(const SchemeGroups& groups, qint64 id);
QString groupPath(const QString& pathAbove, const QString& name);

// Keeps only people whose id or name contains the text, and their groups. Accents must match.
OrganizationScheme filterSchemeByQuery(const OrganizationScheme& scheme, const QString& query);
