#pragma once

#include "core/api/api_result.h"
#include "core/async/task.h"
#include "core/domain/interlocutor.h"

class ContactAlreadyInListFailure : public AppFailure { };

// The user tried to add their own number.
class OwnNumberFailure : public NotSentFailure { };

// The contact list hasn't been loaded yet.
class ContactListNotReadyFailure : public NotSentFailure { };

// The contact to change isn't on the contact list.
class UnknownContactFailure : public AppFailure { };

// Changes the signed-in user's contact list. The service applies a change and then announces the
// new list to all of the user's devices. Failures of the service are returned as they are.
class ContactEdits : public KeptAlive {
public:
    // Fails with PublicProfileNotFoundFailure if no user has the number.
    virtual Task<ApiResult<>> addContact(QString number, bool isInvited = true) = 0;
    virtual Task<ApiResult<>> addConferenceContact(QString name, QString conferenceId) = 0;
    virtual Task<ApiResult<>> removeContact(Interlocutor interlocutor) = 0;
    virtual Task<ApiResult<>> setContactFavourite(Interlocutor interlocutor, bool isFavourite) = 0;
    virtual Task<ApiResult<>> renameContact(Interlocutor interlocutor, QString newName) = 0;
};
