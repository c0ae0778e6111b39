#pragma once

/// Several windows of the program keep some lists together. Whoever changes one reads it anew, changes it and writes it
/// while this lives: the others wait, though not for ever.
class FileTurn
{
public:
    FileTurn();
    ~FileTurn();
    FileTurn(const FileTurn&) = delete;
    FileTurn& operator=(const FileTurn&) = delete;
};
