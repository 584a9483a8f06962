using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.Building;

/// <summary>
/// Grass, pebbles and flowers. They have no effect on a match, and game servers, which have no window, leave them out. They use
/// random numbers of their own, so that everything else is in the same places on servers and clients.
/// </summary>
/// <param name="site">The map's land, and the places on it that are already taken and therefore stay free of grass.</param>
/// <param name="area">The part of the map that is covered.</param>
public sealed class Carpet(Site site, Rect area)
{
    private readonly RandomSource chance = new(9);
    private readonly Tiles tiles = new("Carpet", Material.Plain);

    /// <summary>Scatters up to the given number of things over the area, at free places that suit them.</summary>
    public Carpet Strew(Mesh[] kinds, int count, Func<Vector3, bool>? suits = null, float radius = 0.2f)
    {
        for (var i = 0; i < count && Window.IsOpen; i++)
            Add(kinds, new Vector2(chance.Between(area.X, area.MaxX), chance.Between(area.Y, area.MaxY)), suits, radius);
        return this;
    }

    /// <summary>Scatters things in patches, each with up to the given number.</summary>
    public Carpet StrewPatches(Mesh[] kinds, int patches, int each, float size, Func<Vector3, bool>? suits = null)
    {
        for (var patch = 0; patch < patches && Window.IsOpen; patch++)
        {
            var centre = new Vector2(chance.Between(area.X, area.MaxX), chance.Between(area.Y, area.MaxY));
            for (var i = 0; i < each; i++)
                Add(kinds, centre + chance.InDisc() * size, suits, 0.2f);
        }
        return this;
    }

    /// <summary>Puts everything on the map.</summary>
    public void Place() => tiles.Place();

    private void Add(Mesh[] kinds, Vector2 at, Func<Vector3, bool>? suits, float radius)
    {
        var place = site.Land.On(at.X, at.Y);
        if (!area.Contains(at) || site.Land.NormalAt(at.X, at.Y).Y < 0.85f || suits?.Invoke(place) == false
            || !site.IsFree(at, radius))
            return;
        tiles.At(at.X, at.Y).At(place, chance.Between(0, 360), chance.Between(0.8f, 1.3f)).Add(chance.Pick(kinds));
    }
}
