using Ironvale.Engine.Graphics;
using Ironvale.Match;

namespace Ironvale.Combat.Damage;

/// <summary>An effect from a pool, which goes back there when it has played.</summary>
public sealed class EfectionFX : Component
{
    private const float k_Unknown = -1;

    [Authored] private float m_duration = k_Unknown;

    /// <summary>The top one, if there are several.</summary>
    public ParticleSystem particleSystemEplosion { get; set; } = null!;

    /// <summary>Seconds until its longest part has emitted everything, unless the template says otherwise.</summary>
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
