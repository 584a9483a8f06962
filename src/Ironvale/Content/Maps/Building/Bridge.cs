using Ironvale.Combat.Damage;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;

namespace Ironvale.Content.Maps.Building;

/// <summary>A bridge of planks on beams, with side rails that hold vehicles on it and let shots through.</summary>
/// <param name="Width">The distance between the side rails, in metres.</param>
/// <param name="Planks">The colour of the deck.</param>
/// <param name="Beams">The colour of the beams and rails.</param>
/// <param name="HasTracks">Whether railway tracks lie on it.</param>
/// <param name="IsPier">Whether it is a pier, which stands on posts in shallow water and has no side rails.</param>
/// <param name="Wings">
/// The length in metres of the rails that lead vehicles from the edges of a gorge onto the bridge. With them, the side rails end at
/// these edges instead of the bridge's ends, so that nothing stands in the way on the banks.
/// </param>
public sealed record Bridge(
    float Width, int Planks, int Beams, bool HasTracks = false, bool IsPier = false, float Wings = 0)
{
    // Who drives below a bridge sees the ground there, and not a tank that seems to stand on the bridge.
    private static readonly Material Deck = new("bridge", Surface.Ground) { Opens = true };

    private const float Thickness = 0.5f;
    private const float RailHeight = 0.9f;

    // The degrees by which the wings turn away from the side rails.
    private const float Turn = 42;

    // The land at the edge of a gorge is lower than the bridge by this many metres.
    private const float Drop = 1.5f;

    /// <summary>Places the bridge between two banks, at the height of the first one.</summary>
    public void Place(Site site, Vector3 from, Vector3 to)
    {
        var middle = (from + to) / 2;
        var along = to - from;
        var length = new Vector2(along.X, along.Z).Length();
        var bridge = new SceneObject("Bridge") { Layer = GameLayers.Ground };
        bridge.SetPose(
            middle with { Y = from.Y }, Rotations.FromEuler(0, MathF.Atan2(along.X, along.Z) * Rotations.ToDegrees, 0));
        bridge.Add<RegMaterialEfect>();
        bridge.Add(new BoxCollider
        {
            Centre = new Vector3(0, -Thickness / 2, 0),
            Size = new Vector3(Width + 0.6f, Thickness, length),
        });
        var rails = IsPier ? [] : RailsBetween(BankAt(site, from, to) - length / 2, length / 2 - BankAt(site, to, from)).ToList();
        foreach (var (at, metres, turn) in rails)
        {
            var rail = new SceneObject("Rail", bridge)
            {
                Layer = GameLayers.IgnoreRaycast,
                LocalPosition = at,
                LocalRotation = Rotations.FromEuler(0, turn, 0),
            };
            rail.Add(new BoxCollider
            {
                Centre = new Vector3(0, RailHeight / 2, 0),
                Size = new Vector3(0.25f, RailHeight, metres),
            });
        }
        if (Window.IsOpen)
        {
            bridge.Add(new MeshRenderer { Mesh = Build(length), Material = IsPier ? Material.Ground : Deck });
            if (!IsPier)
                new SceneObject("Rails", bridge).Add(new MeshRenderer { Mesh = BuildRails(rails) });
            bridge.Add(new GroundDeck { Size = new Vector2(Width + 0.6f, length) });
        }
        for (var share = 0f; share <= 1; share += 0.1f)
            site.Keep(from.X + along.X * share, from.Z + along.Z * share, Width / 2 + 1);
    }

    private Mesh Build(float length)
    {
        var b = new MeshBuilder().Vary(0.08f);
        var random = new RandomSource(3);
        for (var z = -length / 2 + 0.3f; z < length / 2; z += 0.56f)
            b.Plain(Planks).Box(new(random.Between(-0.08f, 0.08f), -0.08f, z), new(Width + 0.5f, 0.18f, 0.5f), 0.03f);
        if (IsPier)
            return Posts(b.Vary(0.05f), length).Build("pier");
        b.Vary(0.03f).BothSides(side =>
        {
            side.Plain(Beams).Box(new(Width / 2 - 0.5f, -0.42f, 0), new(0.4f, 0.5f, length), 0.04f);
            // Struts that lean against the rock below both ends.
            foreach (var end in (float[])[-1, 1])
                side.Cylinder(
                    new(Width / 2 - 0.5f, -0.5f, end * (length / 2 - 7.5f)),
                    new(Width / 2 - 0.5f, -3.2f, end * (length / 2 - 3.6f)),
                    0.17f,
                    sides: 6);
        });
        return (HasTracks ? Rails(b, length) : b).Build("bridge");
    }

    /// <summary>Returns the metres from an end of the bridge to the edge of the gorge; 0 if it has no wings.</summary>
    private float BankAt(Site site, Vector3 end, Vector3 other)
    {
        var along = Vectors.AlongGround(other - end);
        var bank = 0f;
        while (Wings > 0 && end + along * bank is var at && site.Land.HeightAt(at.X, at.Z) > end.Y - Drop)
            bank += 0.25f;
        return bank;
    }

    /// <summary>Returns the middles, lengths and headings of all rails of a bridge that runs along z.</summary>
    private IEnumerable<(Vector3 At, float Length, float Turn)> RailsBetween(float from, float to)
    {
        foreach (var side in (int[])[-1, 1])
        {
            var x = side * (Width / 2 + 0.15f);
            yield return (new(x, 0, (from + to) / 2), to - from, 0);
            foreach (var end in Wings > 0 ? (int[])[-1, 1] : [])
            {
                var along = Vector3.Transform(Vector3.UnitZ * end, Rotations.FromEuler(0, side * end * Turn, 0));
                yield return (new Vector3(x, 0, end < 0 ? from : to) + along * (Wings / 2), Wings, side * end * Turn);
            }
        }
    }

    private Mesh BuildRails(List<(Vector3 At, float Length, float Turn)> rails)
    {
        var b = new MeshBuilder().Vary(0.03f).Plain(Beams);
        foreach (var (at, length, turn) in rails)
        {
            b.At(at, turn).Box(new(0, RailHeight, 0), new(0.22f, 0.16f, length), 0.04f)
                .Box(new(0, RailHeight * 0.5f, 0), new(0.12f, 0.12f, length), 0.02f);
            var posts = Math.Max(2, (int)(length / 2.6f));
            for (var i = 0; i <= posts; i++)
                b.Box(new(0, 0.4f, length * (i / (float)posts - 0.5f) * 0.98f), new(0.26f, 1.5f, 0.26f), 0.05f);
        }
        return b.Build("rails of a bridge");
    }

    private MeshBuilder Posts(MeshBuilder b, float length) => b.Plain(Beams).BothSides(side =>
    {
        side.Box(new(Width / 2 - 0.5f, -0.4f, 0), new(0.3f, 0.4f, length), 0.04f);
        for (var z = -length / 2 + 0.5f; z <= length / 2; z += 3.2f)
            side.Cylinder(new(Width / 2 + 0.2f, -2.4f, z), new(Width / 2 + 0.2f, 0.4f, z), 0.2f, sides: 7, bevel: 0.04f);
    });

    /// <summary>Adds two rails on sleepers, along z.</summary>
    public static MeshBuilder Rails(MeshBuilder b, float length)
    {
        for (var z = -length / 2 + 0.4f; z < length / 2; z += 1.1f)
            b.Plain(0x7A5A3E).Box(new(0, 0.06f, z), new(2.6f, 0.12f, 0.36f), 0.03f);
        return b.Plain(0x8D8781).BothSides(side => side.Box(new(0.75f, 0.19f, 0), new(0.12f, 0.16f, length), 0.03f));
    }
}
