#pragma once

#include "core/async/owned_stop.h"

// Ends the transfers of one signed-in user with that user's session.
class SessionTransfers : public OwnedStop { };
