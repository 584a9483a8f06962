namespace Ironvale.Engine.Graphics;

/// <summary>
/// The behaviour and look of a <see cref="ParticleSystem"/>. Several systems may share one record; <c>with</c> makes a
/// variant. <see cref="ParticleKinds"/> has ready-made ones.
/// </summary>
public sealed record ParticleSettings
{
    /// <summary>Seconds for which the system emits particles. A system that loops emits them without end.</summary>
    public float Duration { get; init; } = 1;

    public bool Loops { get; init; }

    /// <summary>The number of particles that appear together when the system starts.</summary>
    public int Burst { get; init; }

    public float PerSecond { get; init; }

    /// <summary>The largest number of particles at the same time.</summary>
    public int Capacity { get; init; } = 200;

    public ValueRange Lifetime { get; init; } = 1;

    /// <summary>The speed away from the emitter, in metres per second.</summary>
    public ValueRange Speed { get; init; }

    /// <summary>
    /// The width of a particle in metres, before <see cref="SizeOverLife"/> and the object's scale are applied.
    /// </summary>
    public ValueRange Size { get; init; } = 1;

    /// <summary>
    /// How fast particles turn, in degrees per second. Flat ones turn in the plane of the screen; copies of a mesh tumble.
    /// </summary>
    public ValueRange Spin { get; init; }

    /// <summary>
    /// The largest angle between a particle's direction and the object's forward, in degrees; 180 is any direction.
    /// </summary>
    public float Spread { get; init; } = 180;

    /// <summary>The radius of the ball in which particles appear, in metres.</summary>
    public float Radius { get; init; }

    /// <summary>Changes the velocity in each second: gravity, rising heat or wind.</summary>
    public Vector3 Acceleration { get; init; }

    /// <summary>Roughly the share of its speed that a particle loses in each second.</summary>
    public float Drag { get; init; }

    /// <summary>
    /// The share of its falling speed that a particle keeps when it bounces at the height of its emitter. Null lets it fall
    /// further.
    /// </summary>
    public float? Bounce { get; init; }

    /// <summary>A factor for the size at each age of the particle; its age runs from 0 to 1.</summary>
    public Curve? SizeOverLife { get; init; }

    public Gradient? ColourOverLife { get; init; }

    /// <summary>How much the particle adds light instead of covering what is behind it, from 0 to 1.</summary>
    public float Glow { get; init; }

    /// <summary>Stretches particles along their direction, by the distance that they move in this many seconds.</summary>
    public float Stretch { get; init; }

    /// <summary>Whether the particles move with the object.</summary>
    public bool MovesWithObject { get; init; }

    public Texture Texture { get; init; } = Sprites.Atlas.Texture;

    /// <summary>The part of the texture that contains the picture or pictures.</summary>
    public Rect Region { get; init; } = Sprites.Soft;

    /// <summary>
    /// The number of columns and rows of pictures in the region. A particle shows them one after another during its life.
    /// </summary>
    public (int Columns, int Rows) Sheet { get; init; } = (1, 1);

    /// <summary>If set, the particles are solid: each is a copy of this mesh, scaled to the particle's size.</summary>
    public Mesh? Mesh { get; init; }

    public Material Material { get; init; } = Material.Plain;
}
