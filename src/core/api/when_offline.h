#pragma once

// What happens to a request without a connection: it waits for the next one or fails at once. By
// default, requests that only read wait. Changes fail, because the user may not want them later.
// Requests that read something for a change must fail, too.
enum class WhenOffline { waits, fails };
