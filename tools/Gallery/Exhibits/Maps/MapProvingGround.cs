/*
 * Declares an exhibit for the map Proving Ground, based on MapExhibit.
 */
using Ironvale.Content.Maps;

namespace Ironvale.Gallery.Exhibits;

public sealed class MapProvingGround() : MapExhibit(new ProvingGround());
