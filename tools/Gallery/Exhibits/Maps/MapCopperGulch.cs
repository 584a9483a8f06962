/*
 * Declares an exhibit for the map Copper Gulch, based on MapExhibit.
 */
using Ironvale.Content.Maps.CopperGulch;

namespace Ironvale.Gallery.Exhibits;

public sealed class MapCopperGulch() : MapExhibit(new CopperGulch());
