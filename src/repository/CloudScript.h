#pragma once

/// What scripts can do with cloud drives, and see of them.
namespace CloudScript {
void Register();
}
