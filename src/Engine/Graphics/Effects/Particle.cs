namespace Ironvale.Engine.Graphics;

/// <summary>One particle of a <see cref="ParticleSystem"/>, to be read and written in place.</summary>
public struct Particle
{
    /// <summary>In the world, or in the object's space when the system moves with its object.</summary>
    public Vector3 Position;

    public Vector3 Velocity;

    /// <summary>Multiplied with the colour that belongs to its age.</summary>
    public Rgba Colour;

    /// <summary>Seconds left; the particle goes when none are.</summary>
    public float Remaining;

    /// <summary>Seconds it had at its start. The share that is over picks size, colour and picture.</summary>
    public float Lifetime;

    /// <summary>Its width at the start, in metres.</summary>
    public float Size;

    /// <summary>In degrees.</summary>
    public float Turn;

    /// <summary>Degrees per second.</summary>
    public float Spin;

    /// <summary>How a solid particle stands.</summary>
    public readonly Quaternion Rotation
    {
        get
        {
            var turn = Turn * Rotations.ToRadians;
            return Quaternion.CreateFromYawPitchRoll(turn, turn * 0.7f, 0);
        }
    }

    public readonly float Age => Lifetime > 0 ? Math.Clamp(1 - Remaining / Lifetime, 0, 1) : 1;
}
