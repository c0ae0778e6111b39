#pragma once

/// The tree of tags that boards can carry. Not there yet: it has none.
class TaxonomyManager
{
};
