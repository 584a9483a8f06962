/*
 * Declares an exhibit for the map Frostmere, based on MapExhibit.
 */
using Ironvale.Content.Maps.Frostmere;

namespace Ironvale.Gallery.Exhibits;

public sealed class MapFrostmere() : MapExhibit(new Frostmere());
