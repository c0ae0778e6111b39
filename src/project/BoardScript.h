#pragma once

/// What the scripted user can do with the project's boards beyond pointer and keys, and what it sees of the project.
namespace BoardScript {

void Register();

} // namespace BoardScript
