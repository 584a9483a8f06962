namespace Ironvale.Engine.Graphics;

/// <summary>One particle of a <see cref="ParticleSystem"/>. It is changed in place.</summary>
public struct Particle
{
    /// <summary>The position in the world, or in the object's space if the system moves with its object.</summary>
    public Vector3 Position;

    public Vector3 Velocity;

    /// <summary>Multiplied with the colour for the particle's age.</summary>
    public Rgba Colour;

    /// <summary>Seconds until the particle disappears.</summary>
    public float Remaining;

    /// <summary>
    /// The seconds that the particle lives altogether. Size, colour and picture depend on the share that has passed.
    /// </summary>
    public float Lifetime;

    /// <summary>The width in metres, before <see cref="ParticleSettings.SizeOverLife"/> applies.</summary>
    public float Size;

    /// <summary>
    /// The rotation in the plane of the screen, in degrees. For a mesh, <see cref="Rotation"/> is calculated from it.
    /// </summary>
    public float Turn;

    /// <summary>Degrees per second.</summary>
    public float Spin;

    /// <summary>The rotation of a particle that is drawn as a mesh.</summary>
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
