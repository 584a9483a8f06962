using Ironvale.Combat.Rendering;
using Ironvale.Engine.Audio;

namespace Ironvale.Combat.Vehicles;

/// <summary>Plays the sound of the engine.</summary>
public partial class LandVehicle
{
    /// <summary>The factors for the pitch of the driving sound at the lowest speed and at full speed.</summary>
    private const float k_SlowPitch = 0.8f;
    private const float k_FastPitch = 1.2f;

    /// <summary>
    /// The least speed, in metres per second, at which a vehicle that another device controls sounds as if it drives.
    /// </summary>
    private const float k_SeenSpeed = 1;

    /// <summary>
    /// Seconds for which a vehicle slower than k_SeenSpeed still counts as driving, since a vehicle that turns is slow for a
    /// moment.
    /// </summary>
    private const float k_SeenSeconds = 0.7f;

    private float m_OriginalPitch = 1;

    private double m_SeenDriving = double.NegativeInfinity;

    // The pitch that was chosen when the present loop began.
    private float m_LoopPitch = 1;

    public AudioSource? m_MovementAudio { get; set; }

    /// <summary>The sound that is repeated while the engine idles.</summary>
    public AudioClip? m_EngineIdling { get; set; }

    /// <summary>The sound that is repeated while the engine doesn't idle.</summary>
    public AudioClip? m_EngineDriving { get; set; }

    /// <summary>The greatest random change of the pitch when the loop changes.</summary>
    public float m_PitchRange { get; set; } = 0.2f;

    private void SoundEngine()
    {
        // The sound of a destroyed vehicle has stopped, and must not start again.
        if (!active || !m_MovementAudio.IsAlive())
            return;
        var (wanted, other) = IsEngineIdle() ? (m_EngineIdling, m_EngineDriving) : (m_EngineDriving, m_EngineIdling);
        if (other is null)
            return;
        if (m_MovementAudio.Clip == other)
        {
            m_MovementAudio.Clip = wanted;
            m_LoopPitch = m_MovementAudio.Pitch = RandomSource.Shared.Between(
                m_OriginalPitch - m_PitchRange, m_OriginalPitch + m_PitchRange);
            m_MovementAudio.Play();
        }
        if (m_MovementAudio.Clip == m_EngineDriving)
            m_MovementAudio.Pitch = m_LoopPitch
                * float.Lerp(k_SlowPitch, k_FastPitch, Math.Clamp(currentSpeed.Length() / (speed * (1 + addOnSpeed)), 0, 1));
    }

    /// <summary>
    /// Whether the engine idles. Only the client or server that controls the vehicle knows the throttle; the others judge by the
    /// speed.
    /// </summary>
    private bool IsEngineIdle()
    {
        if (MathF.Abs(m_MovementInputValue) >= k_InputThreshold || MathF.Abs(m_TurnInputValue) >= k_InputThreshold)
            return false;
        if (HasAuthority)
            return true;
        if (currentSpeed.LengthSquared() >= k_SeenSpeed * k_SeenSpeed)
            m_SeenDriving = Clock.GameTime;
        return Clock.HasPassed(m_SeenDriving, k_SeenSeconds);
    }

    /// <summary>Takes over the engine sounds of a new model.</summary>
    private void TakeEngineSounds(LandVehicleRender look)
    {
        if (look is not { engineIdling: { } idling, engineDriving: { } driving } || m_EngineIdling == idling)
            return;
        var sounds = m_MovementAudio is { IsPlaying: true };
        m_EngineIdling = idling;
        m_EngineDriving = driving;
        m_MovementAudio?.Clip = idling;
        if (sounds)
            m_MovementAudio!.Play();
    }
}
