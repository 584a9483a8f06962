using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;

namespace Ironvale.Content.Maps.Building;

/// <summary>The place where a map is built: its land, and the places that are already taken.</summary>
public sealed class Site(HeightField land, int seed)
{
    private readonly List<(Vector2 At, float Radius)> taken = [];
    private readonly List<(Way Way, float Beside)> ways = [];

    public HeightField Land => land;

    public RandomSource Chance { get; } = new(seed);

    /// <summary>Marks a place as taken, so that nothing is scattered there.</summary>
    public void Keep(float x, float z, float radius) => taken.Add((new Vector2(x, z), radius));

    /// <summary>Marks a way as taken, with a strip of the given width on each side.</summary>
    public void Keep(Way way, float beside) => ways.Add((way, beside));

    public bool IsFree(Vector2 at, float radius) =>
        !taken.Exists(spot => Vector2.Distance(spot.At, at) < spot.Radius + radius)
        && !ways.Exists(one => one.Way.Nearest(at.X, at.Y, one.Beside + radius).Away < one.Beside + radius);

    /// <summary>Puts a thing on the ground.</summary>
    public SceneObject Put(Prop prop, float x, float z, float turn = 0, float scale = 1) =>
        Put(prop, land.On(x, z), Rotations.FromEuler(0, turn, 0), scale);

    public SceneObject Put(Prop prop, Vector3 at, Quaternion turned, float scale = 1)
    {
        var made = new SceneObject("Prop") { Layer = GameLayers.Environment, LocalScale = new Vector3(scale) };
        made.SetPose(at, turned);
        var look = Chance.Pick(prop.Looks);
        made.Add(new MeshRenderer { Mesh = look, Material = Tall.For(look) });
        if (prop.Glow is { } glow)
            new SceneObject("Glow", made).Add(new MeshRenderer
            {
                Mesh = glow,
                Material = Tall.ForLitPartsOf(look),
                CastsShadow = false,
            });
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
    /// Puts up a decoration that follows the slope along its length of four metres. Does nothing in a process without a window,
    /// such as a game server. This method must not use <see cref="Chance"/>, or players and their server would have different
    /// maps.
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

        // Ignores the ground where it is much higher or lower, as beside a gorge.
        Vector3 EndAt(Vector3 end) => land.On(end.X, end.Z) is var ground && MathF.Abs(ground.Y - at.Y) < 0.6f ? ground : end;
    }

    /// <summary>Puts up a thing that vehicles can knock over.</summary>
    public SceneObject Put(LooseProp prop, float x, float z, float turn = 0, float scale = 1) =>
        prop.Place(land.On(x, z), Rotations.FromEuler(0, turn, 0), Chance.Pick(prop.Looks), scale);

    /// <summary>Puts up things at random free places, with random directions and slightly different sizes.</summary>
    /// <param name="count">The number of attempts.</param>
    /// <param name="radius">The free space that each thing needs, in metres.</param>
    /// <param name="draw">Returns a random place.</param>
    /// <param name="put">Puts up the thing. It gets the place, the direction and the scale.</param>
    /// <param name="suits">Tells whether a place suits the thing.</param>
    public void Scatter(
        int count, float radius, Func<Vector2> draw, Action<Vector2, float, float> put, Func<Vector3, bool>? suits = null)
    {
        for (var i = 0; i < count; i++)
        {
            var at = draw();
            if (!IsFree(at, radius) || suits?.Invoke(land.On(at.X, at.Y)) == false)
                continue;
            // Only half the radius is taken, so that smaller things can stand closer.
            Keep(at.X, at.Y, radius / 2);
            put(at, Chance.Between(0, 360), Chance.Between(0.85f, 1.2f));
        }
    }
}
