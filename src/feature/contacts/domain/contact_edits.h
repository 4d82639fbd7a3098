#pragma once

#include "core/api/api_result.h"
#include "core/async/task.h"
#include "core/domain/interlocutor.h"

class ContactAlreadyInListFailure : public AppFailure { };

// Nobody is a contact of their own.
class OwnNumberFailure : public NotSentFailure { };

// Nobody is signed in, or the list hasn't come yet.
class ContactListNotReadyFailure : public NotSentFailure { };

// There is no such contact to change.
class UnknownContactFailure : public AppFailure { };

// Changes of the signed-in user's contact list. They go to the service, which then announces the
// new list to all of the user's devices. Besides the failures above, the service's own are given.
class ContactEdits : public KeptAlive {
public:
    // Fails with PublicProfileNotFoundFailure when nobody has the number.
    virtual Task<ApiResult<>> addContact(QString number, bool isInvited = true) = 0;
    virtual Task<ApiResult<>> addConferenceContact(QString name, QString conferenceId) = 0;
    virtual Task<ApiResult<>> removeContact(Interlocutor interlocutor) = 0;
    virtual Task<ApiResult<>> setContactFavourite(Interlocutor interlocutor, bool isFavourite) = 0;
    virtual Task<ApiResult<>> renameContact(Interlocutor interlocutor, QString newName) = 0;
};
