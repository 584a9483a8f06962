using Ironvale.Engine.Graphics;
using Ironvale.Match;

namespace Ironvale.Combat.Damage;

/// <summary>An effect from a pool, with the duration after which it can be returned.</summary>
public sealed class EfectionFX : Component
{
    private const float k_Unknown = -1;

    private float m_duration = k_Unknown;

    /// <summary>The effect's top particle system.</summary>
    public ParticleSystem particleSystemEplosion { get; set; } = null!;

    /// <summary>
    /// Seconds until the longest particle system has emitted all of its particles, unless the template sets another duration.
    /// </summary>
    public float duration
    {
        get
        {
            if (m_duration == k_Unknown)
                m_duration = Longest();
            return m_duration;
        }
        set => m_duration = value;
    }

    public void Play() => particleSystemEplosion.Play();

    protected override void OnCreated() => GameManager.s_EntityGame.Add(Object);

    protected override void OnDestroyed() => GameManager.s_EntityGame.Remove(Object);

    private float Longest()
    {
        var longest = particleSystemEplosion.Duration;
        foreach (var system in particleSystemEplosion.Object.GetAllInTree<ParticleSystem>())
            longest = MathF.Max(longest, system.Duration);
        return longest;
    }
}
