/*
 * Builds the reward crate in two forms from one list of parts, so that the closed and the broken
 * crate have the same shape. Parts yields each part's mesh and pose; BuildWhole merges them into a
 * single mesh, while AddPieces gives each part an object of its own. Template puts both forms
 * under one object and hands them, with the materials, the burst and the sound, to UIPeakupCrate.
 * PictureOf needs only the merged mesh. All poses are relative to the middle of the crate's base,
 * not to its centre.
 */
using Ironvale.Combat.Rendering;
using Ironvale.Content.Sounds;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;
using Ironvale.Garage.Rewards;
using Ironvale.Profile;

namespace Ironvale.Content.Items;

/// <summary>The crate that holds rewards in the menus: planks between steel beams, with a golden star on five sides.</summary>
internal static class RewardCrate
{
    private const float Size = 1.5f;
    private const float Half = Size / 2;
    private const int Planks = 4;
    /// <summary>
    /// The distance from one plank to the next: (1.5 - 0.3) / 4 = 0.3. The plank's mesh is 0.025
    /// narrower, which leaves the gaps between planks.
    /// </summary>
    private const float PlankWidth = (Size - 0.3f) / Planks;
    private const int Beam = 0x53617F;
    private const int Gold = 0xF0B24A;

    // The colour of the planks comes from the material.
    private static readonly Material Wood = new("reward crate of wood") { Colour = Color.FromRgb(0xD39A5B) };
    private static readonly Material Iron = new("reward crate of iron") { Colour = Color.FromRgb(0x8593AB) };
    private static readonly Material Steel = new("reward crate of steel") { Colour = Color.FromRgb(0xA3C6DE) };

    /// <summary>
    /// Painted without a colour of its own, unlike the beams and corners, so that one mesh serves
    /// wood, iron and steel.
    /// </summary>
    private static readonly Mesh Plank = new MeshBuilder().Vary(0.08f).Painted()
        .Box(default, new(PlankWidth - 0.025f, Size - 0.26f, 0.07f), 0.02f).Build("plank of a reward crate");
    private static readonly Mesh Rod = new MeshBuilder().Vary(0.04f).Plain(Beam)
        .Box(default, new(Size - 0.2f, 0.15f, 0.15f), 0.02f).Build("beam of a reward crate");
    private static readonly Mesh Knob = new MeshBuilder().Vary(0.04f).Plain(Gold)
        .Box(default, new(0.25f, 0.25f, 0.25f), 0.05f).Build("corner of a reward crate");
    private static readonly Mesh Star = BuildStar();

    /// <summary>
    /// The arguments of UIPeakupCrate are evaluated before it is added, so the pieces, the burst
    /// and the audio source already exist when the component joins the crate.
    /// </summary>
    public static readonly Template Template = new("RewardCrate", static crate =>
    {
        crate.Add(new Body { Mass = 8, UsesGravity = false, SpinDamping = 0 });
        // The box reaches from y = 0 to 1.5. Parts, BuildWhole and AddBurst raise their centres by
        // the same Half, so a change of origin must reach all of them.
        crate.Add(new BoxCollider { Centre = new Vector3(0, Half, 0), Size = new Vector3(Size) });
        crate.Add<BaseRender>();
        var whole = new SceneObject("Whole", crate);
        whole.Add(new MeshRenderer { Mesh = Template.Share(BuildWhole) });
        crate.Add(new UIPeakupCrate
        {
            m_Crate = whole,
            m_CrateDestroyed = AddPieces(crate),
            m_MaterialWood = Wood,
            m_MaterialIron = Iron,
            m_MaterialSteel = Steel,
            m_Effect = AddBurst(crate),
            m_Audio = crate.Add(new AudioSource { Group = GameMixer.Effects, IsPositional = false }),
            m_Clip = ItemSounds.CrateBursts,
        });
    });

    /// <summary>Adds the burst of sawdust and glitter that shows when the crate opens.</summary>
    private static ParticleSystem AddBurst(SceneObject crate)
    {
        var burst = new SceneObject("Burst", crate) { LocalPosition = new Vector3(0, Half, 0) };
        // With a rate of 0 per second, all the dust comes from the single burst of 34 particles.
        var dust = burst.Add(new ParticleSystem
        {
            PlaysWhenEnabled = false,
            Settings = ParticleKinds.Dust with
            {
                Loops = false, PerSecond = 0, Duration = 0.1f, Burst = 34, Spread = 180,
                Speed = new(1.2f, 4.5f), Size = new(0.5f, 1.1f), Lifetime = new(0.6f, 1.3f),
                ColourOverLife = new((0, Color.FromRgb(0xF3D6A4).WithAlpha(0.55f)), (1, Color.FromRgb(0xC79A62).WithAlpha(0))),
            },
        });
        new SceneObject("Glitter", burst).Add(new ParticleSystem
        {
            PlaysWhenEnabled = false,
            Settings = ParticleKinds.Sparks with
            {
                Burst = 60, Spread = 180, Speed = new(3, 9), Lifetime = new(0.5f, 1.1f), Bounce = 0,
                // The menu shows the crate in a picture with a transparent background, where glowing particles aren't visible.
                Glow = 0,
            },
        });
        // Only the dust is returned. The glitter is a child of the dust's object and can be
        // reached through it.
        return dust;
    }

    /// <summary>Makes a still picture of a crate, for panels that have no room for a moving one.</summary>
    public static Texture PictureOf(MaterialEnum material) => ModelPicture.Make(
        new Template($"picture of a {material} crate", static model => model.Add(new MeshRenderer { Mesh = BuildWhole() })),
        (material == MaterialEnum.steel ? Steel : material == MaterialEnum.iron ? Iron : Wood).Colour);

    /// <summary>
    /// Yields 49 parts: 24 planks, 5 stars, 12 beams and 8 corners. They share four meshes, and
    /// only their poses differ.
    /// </summary>
    private static IEnumerable<(Mesh Mesh, Vector3 At, Quaternion Turned)> Parts()
    {
        var middle = new Vector3(0, Half, 0);
        for (var side = 0; side < 6; side++)
        {
            // Each side is laid out as if it faced +Z and then turned: sides 0 to 3 go around the
            // crate, 4 is the lid and 5 the bottom.
            var turned = side < 4 ? Rotations.FromEuler(0, side * 90, 0) : Rotations.FromEuler(side == 4 ? -90 : 90, 0, 0);
            for (var i = 0; i < Planks; i++)
            {
                // Centres the row of planks: for i = 0 to 3, x is -0.45, -0.15, 0.15 and 0.45. At
                // a depth of 0.69, a plank 0.07 thick has its outer face at 0.725.
                var at = new Vector3((i - (Planks - 1) / 2f) * PlankWidth, 0, Half - 0.06f);
                yield return (Plank, middle + Vector3.Transform(at, turned), turned);
            }
            // The bottom has no star. On the other sides the star's flat back lies at 0.73, just
            // in front of the planks' outer face at 0.725, so that the planks don't cover it.
            if (side != 5)
                yield return (Star, middle + Vector3.Transform(new Vector3(0, 0, Half - 0.02f), turned), turned);
        }
        foreach (var y in (float[])[-1, 1])
        {
            foreach (var z in (float[])[-1, 1])
            {
                // Each pair of signs gives one edge in each of three directions, so four pairs
                // make all 12 edges. The beam's mesh lies along X; the turns by 90 degrees lay it
                // along Z and stand it upright. For y = 1 and z = -1, the three centres are (0,
                // 0.7, -0.7), (-0.7, 0.7, 0) and (0.7, 0, -0.7), before they are raised by Half.
                var at = new Vector3(0, y, z) * (Half - 0.05f);
                yield return (Rod, middle + at, Quaternion.Identity);
                yield return (Rod, middle + new Vector3(at.Z, at.Y, 0), Rotations.FromEuler(0, 90, 0));
                yield return (Rod, middle + new Vector3(at.Y, 0, at.Z), Rotations.FromEuler(0, 0, 90));
                yield return (Knob, middle + new Vector3(-1, y, z) * (Half - 0.04f), Quaternion.Identity);
                yield return (Knob, middle + new Vector3(1, y, z) * (Half - 0.04f), Quaternion.Identity);
            }
        }
    }

    private static Mesh BuildWhole()
    {
        // A dark core, 1.3 wide, fills the crate. Its faces at 0.65 lie just behind the planks'
        // inner faces at 0.655, so the gaps between planks look dark instead of showing through
        // the crate.
        var b = new MeshBuilder().Plain(0x5A3B22).Box(new(0, Half, 0), new Vector3(Size - 0.2f), 0);
        foreach (var (mesh, at, turned) in Parts())
            b.At(at, turned).Add(mesh);
        return b.Home().Build("reward crate");
    }

    private static SceneObject AddPieces(SceneObject crate)
    {
        // Inactive from the start, because the pieces occupy the same space as the whole crate.
        var pieces = new SceneObject("Pieces", crate) { Active = false };
        foreach (var (mesh, at, turned) in Parts())
        {
            var piece = new SceneObject(mesh.Name, pieces) { LocalPosition = at, LocalRotation = turned };
            piece.Add(new MeshRenderer { Mesh = mesh });
            // The pieces pass through each other. So many solid pieces in one place would push each other apart.
            piece.Add(new BoxCollider { Size = mesh.Bounds.Size, IsTrigger = true });
            piece.Add(new Body { Mass = 9, SpinDamping = 0.2f });
        }
        return pieces;
    }

    private static Mesh BuildStar()
    {
        const int points = 5;
        var b = new MeshBuilder().Vary(0.12f).Plain(0xFFC85A);
        var top = new Vector3(0, 0, 0.09f);
        // Ten facets run from the raised middle to the outline, and the back stays open.
        // Corner(10) falls on Corner(0), which closes the star. The order of the corners decides
        // which way a facet faces, so i + 1 must stay before i.
        for (var i = 0; i < points * 2; i++)
            b.Facet(top, Corner(i + 1), Corner(i));
        return b.Build("star of a reward crate");

        static Vector3 Corner(int number)
        {
            var (sine, cosine) = MathF.SinCos(number * MathF.PI / points);
            // Even corners are tips and odd ones notches, 36 degrees apart: corner 0 is at (0,
            // 0.4) and corner 1 at about (0.10, 0.14).
            return new Vector3(sine, cosine, 0) * (number % 2 == 0 ? 0.4f : 0.17f);
        }
    }
}
