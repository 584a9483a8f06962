namespace Ironvale.Engine.Graphics;

/// <summary>
/// How a <see cref="ParticleSystem"/> behaves and looks. Shared between systems; <c>with</c> makes a variant.
/// <see cref="ParticleKinds"/> has good ones to start from.
/// </summary>
public sealed record ParticleSettings
{
    /// <summary>Seconds in which it emits; a looping system starts over then.</summary>
    public float Duration { get; init; } = 1;

    public bool Loops { get; init; }

    /// <summary>Particles that appear at once at the start.</summary>
    public int Burst { get; init; }

    public float PerSecond { get; init; }

    /// <summary>No more than these live at once.</summary>
    public int Capacity { get; init; } = 200;

    public ValueRange Lifetime { get; init; } = 1;

    /// <summary>Metres per second, away from the emitter.</summary>
    public ValueRange Speed { get; init; }

    /// <summary>Width in metres at the start.</summary>
    public ValueRange Size { get; init; } = 1;

    /// <summary>Degrees per second.</summary>
    public ValueRange Spin { get; init; }

    /// <summary>Particles leave at most so many degrees off the object's forward; 180 means in all directions.</summary>
    public float Spread { get; init; } = 180;

    /// <summary>Particles appear within a ball of this radius.</summary>
    public float Radius { get; init; }

    /// <summary>Added to each velocity every second: gravity, rising heat, wind.</summary>
    public Vector3 Acceleration { get; init; }

    /// <summary>The share of its speed that a particle loses in a second, roughly.</summary>
    public float Drag { get; init; }

    /// <summary>
    /// The share of its speed that a particle keeps when it falls to the height of its emitter; null lets it fall on.
    /// </summary>
    public float? Bounce { get; init; }

    /// <summary>Times the size at the start, over a lifetime from 0 to 1.</summary>
    public Curve? SizeOverLife { get; init; }

    public Gradient? ColourOverLife { get; init; }

    /// <summary>0 covers what lies behind, 1 only adds light to it.</summary>
    public float Glow { get; init; }

    /// <summary>Drawn out along its way, by so many seconds of it.</summary>
    public float Stretch { get; init; }

    /// <summary>Whether particles stay with the object when it moves.</summary>
    public bool MovesWithObject { get; init; }

    public Texture Texture { get; init; } = Sprites.Atlas.Texture;

    /// <summary>The part of the texture that holds the pictures.</summary>
    public Rect Region { get; init; } = Sprites.Soft;

    /// <summary>Pictures in a row and rows of them; a lifetime runs through all of them.</summary>
    public (int Columns, int Rows) Sheet { get; init; } = (1, 1);

    /// <summary>Solid particles: each is a copy of this mesh, as large as the particle's size.</summary>
    public Mesh? Mesh { get; init; }

    public Material Material { get; init; } = Material.Plain;
}
