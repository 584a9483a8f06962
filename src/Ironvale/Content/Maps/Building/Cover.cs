/*
 * Builds templates for breakable obstacles and generates their meshes in code. Each template field
 * calls Make when the class is initialised, with one mesh for the standing state and one for the
 * ruin, both from the Build methods. Make creates the collapse effect at once and gives Template a
 * function that assembles an object: a standing child that blocks the way, an inactive ruin child,
 * and a BreaksApart that receives both. The Build methods place parts around the middle of the
 * foot, with height counted up from 0, which the colliders in Make rely on.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Content.Effects;
using Ironvale.Content.Items;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;

namespace Ironvale.Content.Maps.Building;

/// <summary>
/// Cover that collapses after enough hits. The match's server places it, so that it is the same for all players.
/// </summary>
public static class Cover
{
    /// <summary>
    /// The ruin is the same shape with one layer instead of four. Four layers reach 0.16 + 3 * 0.3
    /// + 0.16 = 1.22 m, just under the collider's 1.3 m.
    /// </summary>
    public static readonly Template Sandbags = Make(
        "SandbagWall", new(4, 1.3f, 1.1f), 70, BuildSandbags(4), BuildSandbags(1), 0xC9B27E);

    /// <summary>
    /// CoinCrates repeats these arguments, so change size, health or meshes in both places to keep
    /// the two stacks alike.
    /// </summary>
    public static readonly Template Crates = Make(
        "CrateStack", new(2.6f, 2.2f, 2.6f), 50, BuildCrates(), BuildPlanks(0xB98D5E), 0xB08655);

    /// <summary>Crates with coins, which fly to the player who breaks them.</summary>
    public static readonly Template CoinCrates = Make(
        "CoinCrateStack", new(2.6f, 2.2f, 2.6f), 50, BuildCrates(), BuildPlanks(0xB98D5E), 0xB08655, coins: 10);

    public static readonly Template BrickWall = Make(
        "BrickWall", new(4.4f, 2, 0.8f), 110, BuildWall(0xD8B48C, 0xC79A70), BuildRubble(0xD8B48C), 0xD9C2A0);

    public static readonly Template StoneWall = Make(
        "StoneWall", new(4.4f, 1.5f, 0.9f), 130, BuildWall(0xA9A59B, 0x8F8C86), BuildRubble(0xA9A59B), 0xB7B2A8);

    public static readonly Template SnowWall = Make(
        "SnowWall", new(4.2f, 1.4f, 1.1f), 60, BuildSnowWall(3), BuildSnowWall(1), 0xF2F7FD);

    public static readonly Template Hay = Make("HayBales", new(3.2f, 2.3f, 2.2f), 40, BuildHay(), BuildStraw(), 0xE3C463);

    /// <param name="name">The name of the template.</param>
    /// <param name="size">The size of its collider in metres.</param>
    /// <param name="health">The damage that it takes before it collapses.</param>
    /// <param name="whole">Its mesh while it stands.</param>
    /// <param name="ruin">The mesh that is left.</param>
    /// <param name="dust">The colour of the dust, as 0xRRGGBB.</param>
    /// <param name="coins">The number of coins in it.</param>
    internal static Template Make(
        string name, Vector3 size, float health, Mesh whole, Mesh ruin, int dust, int coins = 0)
    {
        // Created once per template, outside the function below, so the function captures this one
        // effect. Its radii grow with the width: 4 m of sandbags gives 1.4 m for the dust and 1.2
        // m for the debris.
        var collapse = EffectParts.UprightTemplate(name + "Collapse", parts => parts
            .AddAt(new(0, 0, 0.6f), Clouds.Earth with
            {
                Burst = 22,
                Speed = new(1, 4),
                Spread = 80,
                Size = new(0.4f, 0.9f),
                Radius = size.X * 0.35f,
                ColourOverLife = new((0, Color.FromRgb(dust)), (1, Color.Lerp(Color.FromRgb(dust), Color.White, 0.4f))),
            })
            .AddAt(new(0, 0, 0.2f), ParticleKinds.Debris with
            {
                Burst = 18,
                Speed = new(2, 6),
                Radius = size.X * 0.3f,
                Size = new(0.12f, 0.4f),
                ColourOverLife = new((0, Color.FromRgb(dust))),
            }));
        return new Template(name, cover =>
        {
            // Must come before the standing child is created, because that child copies this
            // layer. GunPost probes the same layer when it looks for a passage around a gun.
            cover.Layer = GameLayers.Destructible;
            cover.Add<NetObject>();
            cover.Add<RegMaterialEfect>();
            var strength = cover.Add(new HealthCustom { startingHealth = health });
            // Equal minimum and maximum make the number of coins exact. With the default of 0 the
            // component is left out.
            if (coins > 0)
                cover.Add(new CoinsOnDead
                {
                    m_PrefabEfect = CoinShower.Template, minCoins = coins, maxCoins = coins, fliesToVictor = true,
                });
            // Mesh, collider and navigation obstacle sit together on this child rather than on the
            // root, so deactivating it removes all three at once.
            var standing = new SceneObject("Whole", cover) { Layer = cover.Layer };
            standing.Add(new MeshRenderer { Mesh = whole });
            // Raised by half the height so that the box starts at the object's origin, on the
            // ground. The navigation obstacle below uses the same box and must change with it.
            standing.Add(new BoxCollider { Centre = new Vector3(0, size.Y / 2, 0), Size = size });
            standing.Add(new YieldsToVehicles { Health = strength });
            standing.Add(new NavigationObstacle { Centre = new Vector3(0, size.Y / 2, 0), Size = size });
            // The ruin gets no collider and no obstacle, so what is left doesn't block anyone.
            var left = new SceneObject("Ruin", cover) { Active = false };
            left.Add(new MeshRenderer { Mesh = ruin });
            cover.Add(new BreaksApart { Whole = standing, Ruin = left, Collapse = collapse });
        });
    }

    // Sandbags in layers, the upper ones with fewer bags.
    private static Mesh BuildSandbags(int layers)
    {
        var b = new MeshBuilder().Vary(0.08f);
        var random = new RandomSource(layers);
        for (var layer = 0; layer < layers; layer++)
        {
            // Integer division removes a bag every second layer: 5, 5, 4, 4.
            var bags = 5 - layer / 2;
            for (var i = 0; i < bags; i++)
            {
                // The two lowest layers are two bags deep, the others have a single row in the
                // middle. Four layers thus make 10 + 10 + 4 + 4 = 28 bags.
                foreach (var row in layer < 2 ? (float[])[-0.27f, 0.27f] : [0f])
                    b.Plain(0xCBB98F).At(
                        new(
                            (i - (bags - 1) / 2f) * 0.8f + layer % 2 * 0.1f,
                            0.16f + layer * 0.3f,
                            row + random.Between(-0.06f, 0.06f)),
                        random.Between(-9, 9)).Box(default, new(0.84f, 0.32f, 0.54f), 0.12f);
            }
        }
        return b.Build("sandbags");
    }

    private static Mesh BuildSnowWall(int courses)
    {
        var b = new MeshBuilder().Vary(0.03f);
        var random = new RandomSource(courses);
        for (var course = 0; course < courses; course++)
        {
            for (var i = 0; i < 5 - course % 2; i++)
            {
                // Odd courses have four blocks instead of five. Centring each course on its own
                // count shifts them by half a block, 0.43 m, so the joints don't line up.
                var at = new Vector3((i - (4 - course % 2) / 2f) * 0.86f, 0.23f + course * 0.45f, random.Between(-0.06f, 0.06f));
                b.Plain(course % 2 == 0 ? 0xDCE8F6 : 0xEAF2FB)
                    .At(at, random.Between(-5, 5))
                    .Box(default, new(0.82f, 0.46f, 1 - course * 0.12f), 0.1f);
            }
        }
        return b.Build("wall of snow");
    }

    private static Mesh BuildCrates()
    {
        var b = new MeshBuilder().Vary(0.06f);
        // The last crate stands on the other three. Its foot at 1.22 m is slightly below the top
        // of the tallest, which is 1.25 m high.
        foreach (var (x, y, z, turn, size) in (ReadOnlySpan<(float, float, float, float, float)>)
        [
            (-0.6f, 0, -0.5f, 4, 1.25f), (0.7f, 0, -0.4f, -7, 1.15f), (0, 0, 0.75f, 12, 1.1f), (0, 1.22f, -0.25f, 20, 1),
        ])
        {
            // The final Plain sets the colour of the edge boxes below, which also keep this
            // crate's position and turn.
            b.Plain(0xB98D5E).At(new(x, y, z), turn).Box(new(0, size / 2, 0), new Vector3(size), 0.04f).Plain(0x8F6B47);
            foreach (var edge in (float[])[-1, 1])
            {
                // The outer side lies at 0.45 + 0.07 = 0.52 of the size, a little beyond the
                // crate's face at 0.5, so the two surfaces don't coincide and flicker.
                b.Box(new(edge * size * 0.45f, size / 2, 0), new(size * 0.14f, size * 1.04f, size * 1.05f), 0.02f);
                b.Box(new(0, size / 2 + edge * size * 0.45f, 0), new(size * 1.05f, size * 0.14f, size * 1.05f), 0.02f);
            }
        }
        return b.Build("crates");
    }

    private static Mesh BuildPlanks(int colour)
    {
        var b = new MeshBuilder().Vary(0.1f);
        var random = new RandomSource(3);
        // Each plank lies 2 cm higher than the one before, so the tops of crossing planks are
        // never at the same height.
        for (var i = 0; i < 11; i++)
            b.Plain(colour)
                .At(new(random.Between(-1.3f, 1.3f), 0.05f + i * 0.02f, random.Between(-1.2f, 1.2f)), random.Between(0, 180))
                .Box(default, new(random.Between(0.7f, 1.4f), 0.09f, 0.2f), 0.02f);
        return b.Build("planks");
    }

    private static Mesh BuildWall(int stone, int other)
    {
        var b = new MeshBuilder().Vary(0.06f);
        var random = new RandomSource(stone);
        const int courses = 4;
        for (var course = 0; course < courses; course++)
        {
            // The stones have random widths, so x advances in the body. A stone is started only
            // while x is below 1.9, which leaves the end of the wall uneven.
            for (var x = -2.2f + course % 2 * 0.35f; x < 1.9f;)
            {
                var width = random.Between(0.55f, 0.95f);
                // The stone is 4 cm narrower than the step to the next one, which leaves a joint.
                b.Plain(
                    random.Fraction() < 0.6f ? stone : other).Box(
                        new(x + width / 2, 0.24f + course * 0.42f, random.Between(-0.04f, 0.04f)),
                        new(width - 0.04f, 0.42f, 0.72f - course * 0.04f),
                        0.07f);
                x += width;
            }
        }
        return b.Build("wall");
    }

    internal static Mesh BuildRubble(int stone)
    {
        var b = new MeshBuilder().Vary(0.1f);
        // Offset by one so that the rubble doesn't start from the same seed as the wall of that
        // colour.
        var random = new RandomSource(stone + 1);
        for (var i = 0; i < 22; i++)
            b.Plain(stone).At(new(random.Between(-2.2f, 2.2f), 0.06f, random.Between(-0.9f, 0.9f)), random.Between(0, 180))
                .Box(default, new(random.Between(0.2f, 0.55f), 0.22f, random.Between(0.2f, 0.4f)), 0.05f);
        return b.Build("rubble");
    }

    private static Mesh BuildHay()
    {
        var b = new MeshBuilder().Vary(0.07f);
        // Two bales lie side by side with a gap of 0.1 m, and the third rests on both. Its middle
        // is about 1.48 m from theirs, slightly less than two radii, so it sinks in a little
        // instead of floating.
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(-0.8f, 0.75f), (0.8f, 0.75f), (0, 2)])
            b.Plain(0xE0BD58).Cylinder(new(x, y, -1), new(x, y, 1), 0.75f, sides: 11, bevel: 0.1f)
                .Plain(0xC49F43).Cylinder(new(x, y, -1.03f), new(x, y, 1.03f), 0.4f, sides: 9);
        return b.Build("hay");
    }

    private static Mesh BuildStraw()
    {
        var b = new MeshBuilder().Vary(0.1f);
        var random = new RandomSource(8);
        // All values come from one random sequence, so an extra or reordered draw changes every
        // later ball.
        for (var i = 0; i < 9; i++)
            b.Plain(0xE0BD58).Ball(
                new(random.Between(-1.2f, 1.2f), 0, random.Between(-0.9f, 0.9f)), random.Between(0.3f, 0.6f), 0.3f, true, 0.35f);
        return b.Build("straw");
    }
}
