using Ironvale.Engine.Audio;

namespace Ironvale.Combat.Vehicles;

/// <summary>The sound of the engine.</summary>
public partial class LandVehicle
{
    private float m_OriginalPitch = 1;

    public AudioSource? m_MovementAudio { get; set; }

    /// <summary>Loops while the vehicle stands.</summary>
    public AudioClip? m_EngineIdling { get; set; }

    /// <summary>Loops while it drives.</summary>
    public AudioClip? m_EngineDriving { get; set; }

    /// <summary>Each change of the loop is higher or lower by up to this.</summary>
    public float m_PitchRange { get; set; } = 0.2f;

    private void SoundEngine()
    {
        if (!m_MovementAudio.IsAlive())
            return;
        var stands = MathF.Abs(m_MovementInputValue) < k_InputThreshold && MathF.Abs(m_TurnInputValue) < k_InputThreshold;
        var (wanted, other) = stands ? (m_EngineIdling, m_EngineDriving) : (m_EngineDriving, m_EngineIdling);
        if (other is null || m_MovementAudio.Clip != other)
            return;
        m_MovementAudio.Clip = wanted;
        m_MovementAudio.Pitch = RandomSource.Shared.Between(m_OriginalPitch - m_PitchRange, m_OriginalPitch + m_PitchRange);
        m_MovementAudio.Play();
    }
}
