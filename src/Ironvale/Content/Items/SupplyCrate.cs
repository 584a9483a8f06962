using Ironvale.Combat.Items;
using Ironvale.Content.Sounds;
using Ironvale.Content.Weapons;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;

namespace Ironvale.Content.Items;

/// <summary>
/// Large crates, most of which fall from the sky. Except for <see cref="Wanted"/>, they break when a vehicle drives
/// against them or a shot hits them.
/// </summary>
public static class SupplyCrate
{
    private const float Size = 1.7f;

    private static readonly Colours Usual = new(Planks: 0xE0B36A, Edges: 0x8A5A34, Star: null, Board: 0x6B4428);
    private static readonly Colours Blue = new(Planks: 0x2F8FE8, Edges: 0xF4F7FA, Star: 0x2F8FE8, Board: 0xF4F7FA);
    private static readonly Colours Green = new(Planks: 0x3FA34A, Edges: 0x2B2F33, Star: 0x59E05F, Board: 0x2B2F33);

    private static readonly Material Wood = new("crate of wood");
    private static readonly Material Iron = new("crate of iron") { Colour = Color.FromRgb(0xB8C2CC) };
    private static readonly Material Steel = new("crate of steel") { Colour = Color.FromRgb(0xE6EEF6), Emission = 0.08f };

    public static readonly Template Template = new("PeakupCrate", static crate => Build(crate, Usual, isFragile: true)) { LivesOnce = true };

    /// <summary>
    /// A crate that the player has to reach in a level. Its colours set it apart from all other crates, and it stays until the
    /// player reaches it.
    /// </summary>
    public static readonly Template Wanted = new("WantedCrate", static crate => Build(crate, Blue, isFragile: false)) { LivesOnce = true };

    /// <summary>
    /// A crate with a smoke grenade, which calls a jet that bombs the place where the crate broke. The crate is as green as the
    /// smoke.
    /// </summary>
    public static readonly Template Smoke = new("SmokeCrate", static crate =>
    {
        Build(crate, Green, isFragile: true);
        crate.Require<PeakupCrate>().m_prefabOnCrateDestroy = Projectiles.GreeSmokeGranade;
    }) { LivesOnce = true };

    private static void Build(SceneObject crate, Colours colours, bool isFragile)
    {
        crate.Layer = Layers.Number("DestructiblePeakUps");
        crate.Add<NetObject>();
        crate.Add(new Body { Mass = 60, SpinDamping = 0.5f });
        crate.Add(new BoxCollider { Centre = new Vector3(0, Size / 2, 0), Size = new Vector3(Size) });
        var whole = new SceneObject("Whole", crate) { Layer = crate.Layer };
        whole.Add(new MeshRenderer { Mesh = Template.Share(() => BuildWhole(colours)) });
        crate.Add(new PeakupCrate
        {
            m_Crate = whole,
            m_IsFragile = isFragile,
            m_CrateDestroyed = AddPieces(crate, colours),
            m_MaterialWood = Wood,
            m_MaterialIron = Iron,
            m_MaterialSteel = Steel,
            m_LayoutDestroy = 1 << GameLayers.Players | 1 << GameLayers.Vehicles | Layers.Mask("weapon", "Bos"),
            m_Audio = crate.Add(new AudioSource { Group = GameMixer.InGameSounds }),
            m_Clip = ItemSounds.CrateBursts,
            m_unspawnTime = 5,
        });
    }

    private static SceneObject AddPieces(SceneObject crate, Colours colours)
    {
        var pieces = new SceneObject("Pieces", crate) { Active = false };
        var side = Template.Share(() => BuildSide(colours));
        for (var i = 0; i < 6; i++)
        {
            var turned = i < 4 ? Rotations.FromEuler(0, i * 90, 0) : Rotations.FromEuler(i == 4 ? 90 : -90, 0, 0);
            var piece = new SceneObject($"Side{i}", pieces) { Layer = Layers.Number("dead") };
            piece.LocalPosition = new Vector3(0, Size / 2, 0) + Vector3.Transform(Vector3.UnitZ, turned) * (Size * 0.46f);
            piece.LocalRotation = turned;
            piece.Add(new MeshRenderer { Mesh = side });
            piece.Add(new BoxCollider { Size = new Vector3(Size * 0.9f, Size * 0.9f, 0.12f) });
            piece.Add(new Body { Mass = 6, SpinDamping = 0.4f });
        }
        return pieces;
    }

    private static Mesh BuildWhole(Colours colours)
    {
        var b = new MeshBuilder().Vary(0.06f).Painted(colours.Planks).Box(new(0, Size / 2, 0), new Vector3(Size * 0.94f), 0.04f);
        foreach (var x in (float[])[-1, 1])
        {
            foreach (var z in (float[])[-1, 1])
                b.Painted(colours.Edges).Box(new(x * Size * 0.46f, Size / 2, z * Size * 0.46f), new(0.2f, Size, 0.2f), 0.03f);
            b.Box(new(x * Size * 0.46f, Size - 0.09f, 0), new(0.2f, 0.18f, Size * 0.8f), 0.03f);
            b.Box(new(0, Size - 0.09f, x * Size * 0.46f), new(Size * 0.8f, 0.18f, 0.2f), 0.03f);
            b.Box(new(x * Size * 0.46f, 0.09f, 0), new(0.2f, 0.18f, Size * 0.8f), 0.03f);
            b.Box(new(0, 0.09f, x * Size * 0.46f), new(Size * 0.8f, 0.18f, 0.2f), 0.03f);
        }
        // The sign on the lid is visible from above.
        AddSign(b, colours, new(0, Size * 0.975f, 0), Rotations.FromEuler(-90, 0, 0));
        for (var i = 0; i < 4; i++)
        {
            var turned = Rotations.FromEuler(0, i * 90, 0);
            AddSign(
                b, colours, new Vector3(0, Size / 2, 0) + Vector3.Transform(Vector3.UnitZ, turned) * (Size * 0.475f), turned);
        }
        return b.Home().Build("supply crate");
    }

    private static void AddSign(MeshBuilder b, Colours colours, Vector3 at, Quaternion turned)
    {
        b.At(at, turned).Painted(colours.Board).Box(default, new(0.98f, 0.98f, 0.05f), 0.02f);
        if (colours.Star is not { } star)
        {
            b.At(at, turned * Rotations.FromEuler(-90, 180, 0)).Add(Coin.Mesh);
            return;
        }
        b.Painted(star).Box(new(0, 0, 0.02f), new(0.56f, 0.56f, 0.06f), 0.01f);
        b.At(at, turned * Rotations.FromEuler(0, 0, 45)).Box(new(0, 0, 0.02f), new(0.56f, 0.56f, 0.06f), 0.01f);
    }

    private static Mesh BuildSide(Colours colours)
    {
        var b = new MeshBuilder().Vary(0.1f);
        for (var i = 0; i < 4; i++)
            b.Painted(colours.Planks).Box(new(-0.57f + i * 0.38f, 0.04f * (i % 2), 0), new(0.34f, Size * 0.86f, 0.08f), 0.02f);
        b.Painted(colours.Edges).Box(new(0, 0.55f, 0.05f), new(Size * 0.9f, 0.17f, 0.08f), 0.02f);
        return b.Box(new(0, -0.55f, 0.05f), new(Size * 0.9f, 0.17f, 0.08f), 0.02f).Build("side of a crate");
    }

    /// <summary>
    /// The colours of a crate's parts as 0xRRGGBB. A crate without a star has coins on its sides, since some are in it.
    /// </summary>
    private sealed record Colours(int Planks, int Edges, int? Star, int Board);
}
