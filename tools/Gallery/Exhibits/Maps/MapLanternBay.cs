/*
 * Declares an exhibit for the map Lantern Bay, based on MapExhibit.
 */
using Ironvale.Content.Maps.LanternBay;

namespace Ironvale.Gallery.Exhibits;

public sealed class MapLanternBay() : MapExhibit(new LanternBay());
