/*
 * Fills the dialog with the first known description and passes the user's text to OwnPresence.
 */
#include "feature/profile/presentation/change_description_dialog_cubit.h"

#include "core/di/service_container.h"

ChangeDescriptionDialogCubit::ChangeDescriptionDialogCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_ownPresence(services().resolve<OwnPresence>())
{
    m_shown = m_ownPresence->shown.subscribe([this](const OwnStatus& own) {
        // Later reports must not replace the text in the dialog, least of all one that the user is
        // typing.
        if (!own.description || m_isFilled || m_isEdited)
            return;
        m_isFilled = true;
        emit(*own.description);
    });
}

void ChangeDescriptionDialogCubit::edit(const QString& text)
{
    m_isEdited = true;
    emit(text);
}

void ChangeDescriptionDialogCubit::submitDescription(const QString& text) const
{
    // edit() makes the state equal to the text, so the comparison alone would miss an edit.
    if (m_isEdited || text != state())
        m_ownPresence->describe(text);
}
