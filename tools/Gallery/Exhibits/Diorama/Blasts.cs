/*
 * Builds the effects of the diorama from sets of particle settings. Explode and Fire each create
 * an object of their own, hang particle systems below it and add a FadingLight, which also acts as
 * the timer that clears the object away. Burn instead attaches its fire to the wreck and has no
 * such timer, so it goes on burning. Several settings are copies of others with changes, so an
 * edit to a base set reaches its copies too.
 */
namespace Ironvale.Gallery.Exhibits.Diorama;

/// <summary>Explosions, shots and fires.</summary>
internal static class Blasts
{
    /// <summary>
    /// MuzzleFlash copies this set. Static fields are set in the order of the text, so a base must
    /// stand above its copies.
    /// </summary>
    private static readonly ParticleSettings Flash = new()
    {
        Duration = 0.05f,
        Burst = 2,
        Lifetime = 0.16f,
        Size = new(3, 4),
        SizeOverLife = Curve.Line(1, 0.4f),
        Glow = 0.9f,
        Region = Sprites.Star,
        ColourOverLife = new((0, new(1, 0.97f, 0.85f)), (1, new(1, 0.7f, 0.3f, 0))),
    };

    // The cloud looks like cotton wool: solid, lit by the sun, and with a shadow.
    private static readonly ParticleSettings Cloud = new()
    {
        Duration = 0.1f,
        Burst = 22,
        Lifetime = new(0.7f, 1.6f),
        Speed = new(1.5f, 6),
        Spread = 85,
        Radius = 0.6f,
        Drag = 4,
        Size = new(0.4f, 1),
        Spin = new(0, 60),
        Acceleration = new(0.3f, 0.6f, 0),
        Mesh = ParticleKinds.Puff,
        SizeOverLife = new(new CurveKey(0, 0.3f), new CurveKey(0.2f, 1), new CurveKey(0.6f, 0.9f), new CurveKey(1, 0)),
        ColourOverLife = new((0, Color.FromRgb(0x857468)), (1, Color.FromRgb(0xC4BCB4))),
    };

    /// <summary>
    /// Takes over from Cloud what is not listed here, such as the drag, the spread and the puff
    /// mesh. It lives 0.65 seconds at most and the cloud up to 1.6, so the flames give way to
    /// smoke.
    /// </summary>
    private static readonly ParticleSettings Fireball = Cloud with
    {
        Burst = 20,
        Lifetime = new(0.35f, 0.65f),
        Speed = new(1.5f, 7),
        Size = new(0.45f, 1.1f),
        Material = new Material("fire") { Emission = 0.85f },
        ColourOverLife = new(
            (0, Color.FromRgb(0xFFF3B8)),
            (0.35f, Color.FromRgb(0xFFC04A)),
            (0.7f, Color.FromRgb(0xF0692A)),
            (1, Color.FromRgb(0x8A3A22))),
    };

    /// <summary>
    /// Turns a steady fire into a single burst: no loop, nothing per second, three large glows that
    /// stay in place.
    /// </summary>
    private static readonly ParticleSettings Halo = ParticleKinds.Fire with
    {
        Loops = false, Duration = 0.1f, Burst = 3, PerSecond = 0, Lifetime = new(0.4f, 0.6f), Speed = 0, Size = new(4, 5),
        ColourOverLife = new((0, new(1, 0.7f, 0.35f, 0.55f)), (1, new(1, 0.4f, 0.15f, 0))),
    };

    /// <summary>
    /// Ends the steady stream of Dust in the same way and lets eight puffs go at once.
    /// </summary>
    private static readonly ParticleSettings MuzzleSmoke = ParticleKinds.Dust with
    {
        Loops = false,
        PerSecond = 0,
        Duration = 0.1f,
        Burst = 8,
        Spread = 20,
        Lifetime = new(0.4f, 0.9f),
        Size = new(0.25f, 0.5f),
        Speed = new(1, 4),
        ColourOverLife = new((0, new(0.9f, 0.86f, 0.8f, 0.7f)), (1, new(0.9f, 0.88f, 0.85f, 0))),
    };

    private static readonly ParticleSettings MuzzleFlash = Flash with { Burst = 2, Size = new(1.5f, 2), Lifetime = 0.12f };

    /// <summary>
    /// Expects a point 0.7 above the ground, as Battle passes it, because sparks and debris start
    /// 0.7 lower.
    /// </summary>
    public static void Explode(Vector3 at)
    {
        // Looking along the y axis turns the object's forward direction upwards, so the particles
        // are thrown up and not sideways.
        var blast = new SceneObject("Explosion") { LocalPosition = at, LocalRotation = Rotations.Look(Vector3.UnitY) };
        AddParticles(blast, Cloud, Fireball, Halo, Flash);
        // Sparks and debris fall to the height at which they started, so they start on the ground.
        AddParticles(
            new SceneObject("Ground", blast) { Position = at - new Vector3(0, 0.7f, 0) },
            ParticleKinds.Sparks,
            ParticleKinds.Debris);
        // The light is out after 0.6 seconds, but the object stays for about 4, long enough for
        // the cloud to end.
        blast.Add(new FadingLight { Start = 2.6f, Seconds = 0.6f, Range = 8 });
    }

    public static void Fire(SceneObject turret)
    {
        // The shot is not a child of the turret, so its smoke stays where it was fired when the
        // tank moves on.
        var muzzle = new SceneObject("Shot") { LocalPosition = turret.ToWorld(ToyTank.Muzzle), LocalRotation = turret.Rotation };
        AddParticles(muzzle, MuzzleSmoke, MuzzleFlash);
        muzzle.Add(new FadingLight { Start = 3, Seconds = 0.15f, Range = 5 });
    }

    public static void Burn(SceneObject wreck)
    {
        // As a child of the wreck, the fire moves with it, and its position is measured from the
        // wreck.
        var fire = new SceneObject("Fire", wreck)
        {
            LocalPosition = new(0, 0.9f, -0.5f),
            LocalRotation = Rotations.Look(Vector3.UnitY),
        };
        AddParticles(fire, ParticleKinds.Smoke, ParticleKinds.Fire);
        fire.Add(new PointLight { Colour = new Color(1, 0.55f, 0.25f), Intensity = 1.6f, Range = 5 });
    }

    private static void AddParticles(SceneObject to, params ParticleSettings[] kinds)
    {
        // Each kind gets its own child object, so the parent holds just the light and takes the
        // particles along when it goes.
        foreach (var kind in kinds)
            new SceneObject("Particles", to).Add(new ParticleSystem { Settings = kind });
    }

    /// <summary>A flash that fades, and removes its object some seconds later.</summary>
    private sealed class FadingLight : Component
    {
        private PointLight light = null!;
        private float age;

        /// <summary>
        /// These three are read in OnCreated, so callers set them in the initializer, before the
        /// component is added.
        /// </summary>
        public float Start { get; set; }
        public float Seconds { get; set; }
        public float Range { get; set; }

        protected override void OnCreated() => light = Object.Add(new PointLight
        {
            Colour = new Color(1, 0.62f, 0.32f),
            Range = Range,
            Intensity = Start,
        });

        protected override void OnFrame()
        {
            age += Clock.FrameTime;
            // Falls in a straight line and then stays at 0: with Start 2.6 and Seconds 0.6, the
            // intensity is 1.3 after 0.3 seconds.
            light.Intensity = Start * MathF.Max(0, 1 - age / Seconds);
            // The limit is longer than the fades used here, since the particles need more time
            // than the light.
            if (age > 4)
                Object.Destroy();
        }
    }
}
