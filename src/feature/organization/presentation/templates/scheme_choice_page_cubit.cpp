#include "feature/organization/presentation/templates/scheme_choice_page_cubit.h"

#include "core/api/settled.h"
#include "core/di/service_container.h"

static constexpr const char* templateRefusal = "Failed to pick organization template";

SchemeChoicePageCubit::SchemeChoicePageCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_schemes(services().resolve<OrganizationSchemeRepository>())
{
    load();
}

void SchemeChoicePageCubit::retry()
{
    change([](auto& next) { next.progress.retry(); });
    load();
}

void SchemeChoicePageCubit::load()
{
    deliver(
        settled(m_schemes->getSchemeTemplates(), "Failed to fetch organization scheme templates"),
        this, [this](const ApiResult<std::vector<SchemeTemplate>>& templates) {
            change([&](auto& next) {
                next.progress.end(templates.has_value());
                if (templates)
                    next.templates = {templates->begin(), templates->end()};
            });
        });
}

void SchemeChoicePageCubit::selectTemplate(qint64 id)
{
    if (!state().isSending)
        change([=](auto& next) { next.selectedTemplateId = id; });
}

void SchemeChoicePageCubit::next()
{
    if (state().isSending || !state().selectedTemplateId)
        return;
    change([](auto& next) {
        next.isSending = true;
        next.isRefused = false;
    });
    deliver(settled(m_schemes->pickSchemeTemplate(state().selectedTemplateId), templateRefusal),
        this, [this](const ApiResult<>& answer) {
            change([&](auto& next) {
                next.isSending = false;
                next.isRefused = !answer;
            });
            if (answer)
                Q_EMIT chosen();
        });
}

void SchemeChoicePageCubit::skip()
{
    if (!state().isSending)
        std::ignore = settled(m_schemes->pickSchemeTemplate({}), templateRefusal);
    Q_EMIT chosen();
}
