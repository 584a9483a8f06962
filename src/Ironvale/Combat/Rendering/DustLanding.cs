using Ironvale.Engine.Graphics;

namespace Ironvale.Combat.Rendering;

/// <summary>The dust that a helicopter's rotors raise near the ground.</summary>
public sealed class DustLanding : Component
{
    public ParticleSystem m_ParticleSystem { get; set; } = null!;

    public ParticleSystem LandingParticle => m_ParticleSystem;
}
