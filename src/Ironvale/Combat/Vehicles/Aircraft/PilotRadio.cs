using Ironvale.Combat.Damage;
using Ironvale.Engine.Audio;

namespace Ironvale.Combat.Vehicles;

/// <summary>Plays the pilot's voice when the aircraft has destroyed a tank.</summary>
public sealed class PilotRadio : Component, IHandleKiller, ICelebration
{
    public AudioSource? m_audioSourceRadio { get; set; }

    /// <summary>The pilot's sentences. A random one is played each time.</summary>
    public List<AudioClip> m_EliminatedAudio { get; set; } = [];

    public void HandleKiller()
    {
        if (CanCelebate())
            Celebrate(0);
    }

    public bool CanCelebate() => Object.ActiveInTree && !Object.Require<Health>().IsDeath();

    public void Celebrate(byte level)
    {
        if (m_EliminatedAudio.Count > 0)
            m_audioSourceRadio?.PlayOnce(RandomSource.Shared.Pick(m_EliminatedAudio));
    }

    public void CancelCelebration() { }
}
