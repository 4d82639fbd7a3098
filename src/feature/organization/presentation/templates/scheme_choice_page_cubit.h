#pragma once

#include "core/state/state_holder.h"
#include "core/ui/notices/load_progress.h"
#include "feature/organization/domain/organization_scheme_repository.h"

struct SchemeChoiceState {
    Q_GADGET
    QML_VALUE_TYPE(schemeChoiceState)
    Q_PROPERTY(LoadProgress progress MEMBER progress)
    Q_PROPERTY(bool isSending MEMBER isSending)
    Q_PROPERTY(bool isRefused MEMBER isRefused)
    Q_PROPERTY(QList<SchemeTemplate> templates MEMBER templates)
    Q_PROPERTY(QVariant selectedTemplateId READ selectedId)

public:
    LoadProgress progress;
    bool isSending = false;
    bool isRefused = false; // the service refused the last choice
    QList<SchemeTemplate> templates;
    std::optional<qint64> selectedTemplateId;

    QVariant selectedId() const
    {
        return selectedTemplateId ? QVariant(*selectedTemplateId) : QVariant();
    }

    bool operator==(const SchemeChoiceState&) const = default;
};

// Lets a new company choose its first scheme.
class SchemeChoicePageCubit : public StateHolder<SchemeChoiceState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(SchemeChoiceState state READ state NOTIFY stateChanged)

public:
    explicit SchemeChoicePageCubit(QObject* parent = nullptr);

    Q_INVOKABLE void retry();
    Q_INVOKABLE void selectTemplate(qint64 id);
    Q_INVOKABLE void next();

    // Requests the default scheme. Continues even if that fails: the editor requests it again.
    Q_INVOKABLE void skip();

Q_SIGNALS:
    void chosen();

private:
    void load();

    std::shared_ptr<OrganizationSchemeRepository> m_schemes;
};
