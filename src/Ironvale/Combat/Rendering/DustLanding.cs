using Ironvale.Engine.Graphics;

namespace Ironvale.Combat.Rendering;

/// <summary>What the rotors of a helicopter blow away while it is near the ground.</summary>
public sealed class DustLanding : Component
{
    public ParticleSystem m_ParticleSystem { get; set; } = null!;

    public ParticleSystem LandingParticle => m_ParticleSystem;
}
