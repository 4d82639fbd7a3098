/*
 * Holds the rows, list models and state behind the view of licences. The packages and the
 * paragraphs are two models that live as long as the cubit, while the small state says whether the
 * registry has arrived and which package is open. The registry is kept, because opening a package
 * looks up the numbers of its texts there.
 */
#pragma once

#include "core/state/state_holder.h"
#include "core/ui/lists/keyed_list_model.h"
#include "feature/settings/domain/collected_licenses.h"

#include <QtQml/qqmlregistration.h>

struct LicensePackageRow {
    Q_GADGET
    QML_VALUE_TYPE(licensePackageRow)
    Q_PROPERTY(QString name MEMBER name)
    Q_PROPERTY(int entryCount MEMBER entryCount)

public:
    QString name;
    // How many licence texts cover the package.
    int entryCount = 0;

    bool operator==(const LicensePackageRow&) const = default;
};

// The names come from the keys of a map, so no two rows share a key.
class LicensePackagesModel : public KeyedListModel<LicensePackageRow, &LicensePackageRow::name> {
    Q_OBJECT

public:
    using KeyedListModel::KeyedListModel;
};

struct LicenseParagraphRow {
    Q_GADGET
    QML_VALUE_TYPE(licenseParagraphRow)
    Q_PROPERTY(QString text MEMBER text)
    Q_PROPERTY(int indent MEMBER indent)
    Q_PROPERTY(bool isCentred READ isCentred)
    Q_PROPERTY(bool beginsEntry MEMBER beginsEntry)

public:
    bool isCentred() const { return indent == LicenseParagraph::centred; }

    // Counted through all texts of the package, from 0. It is the key of the row, because the same
    // paragraph can occur in two texts.
    int place = 0;
    QString text;
    int indent = 0;
    bool beginsEntry = false; // false for the first entry, which needs no line above it

    bool operator==(const LicenseParagraphRow&) const = default;
};

class LicenseParagraphsModel
    : public KeyedListModel<LicenseParagraphRow, &LicenseParagraphRow::place> {
    Q_OBJECT

public:
    using KeyedListModel::KeyedListModel;
};

struct LicensesState {
    Q_GADGET
    QML_VALUE_TYPE(licensesState)
    Q_PROPERTY(bool isLoaded MEMBER isLoaded)
    Q_PROPERTY(QString openPackage MEMBER openPackage)

public:
    // Also becomes true when the registry is empty, for example because the index couldn't be
    // read.
    bool isLoaded = false;
    QString openPackage; // the package whose texts are shown; empty for the list

    bool operator==(const LicensesState&) const = default;
};

// The packages that the program uses, and the licences of the package that is open.
class LicensesCubit : public StateHolder<LicensesState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(LicensesState state READ state NOTIFY stateChanged)
    Q_PROPERTY(QAbstractItemModel* packages READ packages CONSTANT)
    Q_PROPERTY(QAbstractItemModel* paragraphs READ paragraphs CONSTANT)

public:
    explicit LicensesCubit(QObject* parent = nullptr);

    // The pointer stays the same and just the rows change, so the property can be constant.
    QAbstractItemModel* packages() { return &m_packages; }
    QAbstractItemModel* paragraphs() { return &m_paragraphs; }

    Q_INVOKABLE void openLicenses(const QString& packageName);
    Q_INVOKABLE void closeLicenses();

private:
    std::shared_ptr<CollectedLicenses> m_licenses;
    LicenseRegistryData m_registry;
    LicensePackagesModel m_packages;
    LicenseParagraphsModel m_paragraphs;
};
