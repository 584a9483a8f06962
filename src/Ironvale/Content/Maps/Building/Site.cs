using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;

namespace Ironvale.Content.Maps.Building;

/// <summary>Where a map is being built: its ground, and which places are taken.</summary>
public sealed class Site(HeightField land, int seed)
{
    private readonly List<(Vector2 At, float Radius)> taken = [];
    private readonly List<(Way Way, float Beside)> ways = [];

    public HeightField Land => land;

    public RandomSource Chance { get; } = new(seed);

    /// <summary>Nothing grows there any more.</summary>
    public void Keep(float x, float z, float radius) => taken.Add((new Vector2(x, z), radius));

    /// <summary>Nothing grows on the way and so many metres beside it.</summary>
    public void Keep(Way way, float beside) => ways.Add((way, beside));

    public bool IsFree(Vector2 at, float radius) =>
        !taken.Exists(spot => Vector2.Distance(spot.At, at) < spot.Radius + radius)
        && !ways.Exists(one => one.Way.Nearest(at.X, at.Y, one.Beside + radius).Away < one.Beside + radius);

    /// <summary>Puts one up on the ground.</summary>
    public SceneObject Put(Prop prop, float x, float z, float turn = 0, float scale = 1) =>
        Put(prop, land.On(x, z), Rotations.FromEuler(0, turn, 0), scale);

    public SceneObject Put(Prop prop, Vector3 at, Quaternion turned, float scale = 1)
    {
        var made = new SceneObject("Prop") { Layer = GameLayers.Environment, LocalScale = new Vector3(scale) };
        made.SetPose(at, turned);
        made.Add(new MeshRenderer { Mesh = Chance.Pick(prop.Looks) });
        if (prop.Glow is { } glow)
            new SceneObject("Glow", made).Add(new MeshRenderer { Mesh = glow, Material = Lit.Material, CastsShadow = false });
        if (prop.Size == default)
            return made;
        Keep(at.X, at.Z, new Vector2(prop.Size.X, prop.Size.Z).Length() / 2 * scale);
        if (prop.IsRound)
            made.Add(new CapsuleCollider
            {
                Centre = new Vector3(0, prop.Size.Y / 2, 0),
                Radius = prop.Size.X / 2,
                Length = prop.Size.Y + prop.Size.X,
            });
        else
            made.Add(new BoxCollider { Centre = new Vector3(0, prop.Size.Y / 2, 0), Size = prop.Size });
        return made;
    }

    /// <summary>
    /// Puts up what only pleases the eye. Without a window there is none of it, so it may not draw from the chance that places
    /// all else: players and their server have the same map. It follows the slope along its length of four metres.
    /// </summary>
    public void Adorn(Mesh look, float x, float z, float turn)
    {
        if (!Window.IsOpen)
            return;
        var at = land.On(x, z);
        var ahead = Vector3.Transform(Vector3.UnitZ * 2, Rotations.FromEuler(0, turn, 0));
        var (from, to) = (EndAt(at - ahead), EndAt(at + ahead));
        var made = new SceneObject("Prop") { Layer = GameLayers.Environment };
        made.SetPose(at with { Y = MathF.Max(at.Y, (from.Y + to.Y) / 2) }, Rotations.Look(to - from));
        made.Add(new MeshRenderer { Mesh = look });

        // Beside a gorge it ends in the air.
        Vector3 EndAt(Vector3 end) => land.On(end.X, end.Z) is var ground && MathF.Abs(ground.Y - at.Y) < 0.6f ? ground : end;
    }

    /// <summary>Puts up something that can be run over.</summary>
    public SceneObject Put(LooseProp prop, float x, float z, float turn = 0, float scale = 1) =>
        prop.Place(land.On(x, z), Rotations.FromEuler(0, turn, 0), Chance.Pick(prop.Looks), scale);

    /// <summary>Puts up to so many things where there is room, in any direction and slightly different sizes.</summary>
    /// <param name="count">How often it tries.</param>
    /// <param name="radius">The room that each needs.</param>
    /// <param name="draw">Draws a place.</param>
    /// <param name="put">Gets the place, the direction and the scale.</param>
    /// <param name="suits">Whether the place is right for it.</param>
    public void Scatter(
        int count, float radius, Func<Vector2> draw, Action<Vector2, float, float> put, Func<Vector3, bool>? suits = null)
    {
        for (var i = 0; i < count; i++)
        {
            var at = draw();
            if (!IsFree(at, radius) || suits?.Invoke(land.On(at.X, at.Y)) == false)
                continue;
            // The next ones may come nearer than that, if they are smaller.
            Keep(at.X, at.Y, radius / 2);
            put(at, Chance.Between(0, 360), Chance.Between(0.85f, 1.2f));
        }
    }
}
