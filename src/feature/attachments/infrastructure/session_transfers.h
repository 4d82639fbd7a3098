#pragma once

#include "core/async/owned_stop.h"

// Stops the user's transfers when the session ends.
class SessionTransfers : public OwnedStop { };
