/*
 * Declares an exhibit for the map Emberworks, based on MapExhibit.
 */
using Ironvale.Content.Maps.Emberworks;

namespace Ironvale.Gallery.Exhibits;

public sealed class MapEmberworks() : MapExhibit(new Emberworks());
