/*
 * Describes explosions, splashes and hits on force fields as templates, each a stack of particle
 * layers, in most cases with a light. Make builds the plain blasts from a size and optional
 * amounts of earth and sparks, and AddFire gives them, EquipmentDeath and Crash the same four fire
 * layers. VehicleDeath takes its fire from BurstingTank instead. Shared particle settings are
 * changed through "with", which copies them, so a change made for one template doesn't reach the
 * others.
 */
using Ironvale.Content.Sounds;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Effects;

/// <summary>Explosions of different sizes and on different surfaces.</summary>
public static class Blasts
{
    private static readonly Color Firelight = new(1, 0.62f, 0.32f);

    /// <summary>A shell that hits the ground: more earth than fire.</summary>
    public static readonly Template ShellInGround = Make("ShellInGround", 1.5f, earth: 1.3f);

    /// <summary>A shell that hits armour: fire and sparks, but no earth.</summary>
    public static readonly Template ShellOnMetal = Make("ShellOnMetal", 1.5f, sparks: 30);

    /// <summary>
    /// Without earth, Make leaves out both the earth cloud and the debris.
    /// </summary>
    public static readonly Template SmallMissileBlast = Make("SmallMissileBlast", 1.1f, sparks: 10);

    public static readonly Template MissileBlast = Make("MissileBlast", 1.6f, earth: 0.8f, sparks: 14);

    public static readonly Template BigMissileBlast = Make("BigMissileBlast", 2.4f, earth: 1.6f, sparks: 20);

    /// <summary>
    /// The size is close to that of a shell, but the earth is the largest passed to Make and gives
    /// 17 pieces of debris.
    /// </summary>
    public static readonly Template MineBlast = Make("MineBlast", 1.7f, earth: 2.2f);

    public static readonly Template GrenadeBlast = Make("GrenadeBlast", 0.9f, earth: 0.7f);

    /// <summary>Burning fuel: one large ball of fire.</summary>
    public static readonly Template FuelBlast = Make("FuelBlast", 2.6f, sparks: 20);

    /// <summary>The destruction of a vehicle: a fire larger than the vehicle, and flying plates.</summary>
    public static readonly Template VehicleDeath = EffectParts.UprightTemplate("VehicleDeath", static parts =>
    {
        // The third number is the height. The fire burns 2.4 above the origin while the plates and
        // splinters start below it, so that the flames don't cover the hull.
        parts.AddAt(
            new(0, 0, 2.4f), BurstingTank.Core, BurstingTank.Flames, BurstingTank.Tongues, BurstingTank.Crust, BurstingTank.Glow,
            BurstingTank.Heart, BurstingTank.Crackle, Clouds.Flash.Scaled(3.6f));
        parts.AddAt(new(0, 0, -0.6f), BurstingTank.Splinters, Plates, Clouds.Ring.Scaled(2.6f));
        parts.Light(Firelight, 3.4f, 15, 1).Sound(BlastSounds.BigBlast);
    });

    /// <summary>The destruction of an aircraft, or of equipment that stands on the map, such as a gun turret.</summary>
    public static readonly Template EquipmentDeath = EffectParts.UprightTemplate("EquipmentDeath", static parts =>
    {
        // The fire is as large as that of a shell, so the plates below are fewer and smaller than
        // those of a destroyed vehicle: 8 instead of 16.
        AddFire(parts, 1.5f);
        parts.AddAt(new(0, 0, -0.5f), ParticleKinds.Sparks with { Burst = 24, Speed = new(3, 9) }, Plates with
        {
            Burst = 8,
            Size = new(0.1f, 0.3f),
        });
        parts.Light(Firelight, 2.5f, 8, 0.6f).Sound(BlastSounds.SmallBlast);
    });

    /// <summary>An aircraft that hits the ground.</summary>
    public static readonly Template Crash = EffectParts.UprightTemplate("Crash", static parts =>
    {
        AddFire(parts, 2.4f);
        parts.Add(Clouds.Earth.Scaled(2));
        parts.AddAt(new(0, 0, -0.6f), ParticleKinds.Sparks with { Burst = 40, Speed = new(4, 12) }, Plates);
        // The smoke column outlasts the rest of the light and marks the place of the crash for a
        // few seconds.
        parts.AddAt(default, Column).Light(Firelight, 3.5f, 12, 0.9f).Sound(BlastSounds.BigBlast);
    });

    /// <summary>Fittings that fly off a badly hit vehicle.</summary>
    public static readonly Template Shreds = EffectParts.UprightTemplate("Shreds", static parts => parts
        .AddAt(new(0, 0, -0.8f), Plates with { Burst = 7, Size = new(0.12f, 0.3f), Speed = new(3, 6) })
        .Add(ParticleKinds.Sparks with { Burst = 12 }));

    /// <summary>
    /// Water uses the particles of thrown earth, recoloured from near white to pale blue. The ring
    /// loses its glow, since nothing burns here, and grows to five times its first size.
    /// </summary>
    public static readonly Template Splash = EffectParts.UprightTemplate("Splash", static parts => parts
        .Add(Clouds.Earth with
        {
            Spread = 14, Speed = new(3, 9), Burst = 26, Lifetime = new(0.7f, 1.2f),
            ColourOverLife = new((0, Color.FromRgb(0xEAF6FB)), (1, Color.FromRgb(0x9CCBDD))),
        })
        .Add(Clouds.Ring with { Glow = 0, SizeOverLife = Curve.Line(1, 5), Lifetime = 0.7f }));

    /// <summary>A hit on a force field: a blue flash, and a ring that spreads from it.</summary>
    public static readonly Template ShieldHit = EffectParts.Template("ShieldHit", static parts => parts
        .Add(Clouds.Flash with { ColourOverLife = new((0, new(0.8f, 0.95f, 1)), (1, new(0.3f, 0.7f, 1, 0))) })
        .Add(Clouds.Ring with
        {
            Lifetime = 0.4f,
            ColourOverLife = new((0, new(0.6f, 0.9f, 1, 0.9f)), (1, new(0.3f, 0.6f, 1, 0))),
        })
        .Add(ParticleKinds.Sparks with { Burst = 14, ColourOverLife = new((0, new(0.8f, 0.95f, 1)), (1, new(0.3f, 0.6f, 1, 0))) })
        .Light(new(0.4f, 0.75f, 1), 2.5f, 6, 0.25f));

    /// <summary>
    /// A property makes the settings anew at each use, so the templates above can use it although
    /// it stands below them. Static fields are set in the order of the text, and a field here would
    /// still be unset while those above are being set.
    /// </summary>
    private static ParticleSettings Plates => ParticleKinds.Debris with
    {
        Burst = 16,
        Speed = new(4, 10),
        Size = new(0.15f, 0.5f),
        Lifetime = new(1.4f, 2.6f),
        ColourOverLife = new((0, Color.FromRgb(0x4A4C50))),
    };

    /// <summary>Black smoke that rises for a while.</summary>
    private static ParticleSettings Column => ParticleKinds.Smoke with
    {
        Loops = false, Duration = 1.4f, PerSecond = 14, Size = new(0.8f, 1.4f), Speed = new(2, 3.2f), Lifetime = new(1.4f, 2.4f),
        ColourOverLife = new((0, Color.FromRgb(0x2C2826)), (0.5f, Color.FromRgb(0x4A4543)), (1, Color.FromRgb(0x97918D))),
    };

    /// <summary>
    /// The defaults of 0 leave a part out, so a caller names only what the surface throws up: earth
    /// for ground, sparks for metal, or both.
    /// </summary>
    private static Template Make(string name, float size, float earth = 0, int sparks = 0) =>
        EffectParts.UprightTemplate(name, parts =>
        {
            AddFire(parts, size);
            if (earth > 0)
            {
                parts.Add(Clouds.Earth.Scaled(earth));
                // The cast drops the fraction: an earth of 1.3 gives 10 pieces and 0.7 gives 5.
                // Below 0.125 there would be none.
                parts.AddAt(new(0, 0, -0.2f), ParticleKinds.Debris with { Burst = (int)(8 * earth), Size = new(0.08f, 0.2f) });
            }
            if (sparks > 0)
                parts.AddAt(new(0, 0, -0.5f), ParticleKinds.Sparks with { Burst = sparks });
            // All three numbers of the light grow with the size, so that a large blast also lights
            // more: a size of 1.5 gives 2.5, 7.5 and 0.475.
            parts.Light(Firelight, 1 + size, 3 + 3 * size, 0.25f + 0.15f * size);
        });

    /// <summary>
    /// One size scales all four layers together, which keeps their proportions the same in small
    /// and large blasts.
    /// </summary>
    private static void AddFire(EffectParts parts, float size, float height = 0) => parts
        .AddAt(new(0, 0, height), Clouds.Smoke.Scaled(size), Clouds.Fireball.Scaled(size), Clouds.Halo.Scaled(size),
            Clouds.Flash.Scaled(size));
}
