#pragma once

#include "Model.h"

#include <string>

/// A player who is no figure: a slab that carries a picture.
struct Token
{
    std::string Name; ///< of the file
    Model Made;
};

/// Buttons and triangles lie on the ground, keepers' buttons and pictures stand. Their map says Picture where the
/// picture lies, on the first view's place, and Edge elsewhere.
std::vector<Token> Tokens();
