using Ironvale.Combat.Control;
using Ironvale.Engine.Audio;

namespace Ironvale.Match.Objectives;

/// <summary>
/// An arrow in the middle of the screen that points to the area of the player's current objective and plays a sound from time to
/// time.
/// </summary>
public sealed class ArrowGo : Component
{
    // Seconds from one sound to the next, and those after which a sound stops repeating.
    private const float k_Period = 20;
    private const float k_SoundSeconds = 3;

    public CameraControl? m_CameraControl { get; set; }

    public AudioSource? m_AudioSource { get; set; }

    /// <summary>Returns the position of the first active area. Without one, returns the ground below the arrow.</summary>
    public Vector3 NextPosition(Vector3 pArrowPosition)
    {
        foreach (var area in GameManager.Instance?.Object.Get<AssingObjetiveArea>()?.objetiveAreas ?? [])
        {
            if (area.Object.ActiveInTree)
                return area.Position;
        }
        return pArrowPosition with { Y = 0 };
    }

    /// <summary>Stops the sound at the end of its current play.</summary>
    public void stopPlayLoop() => m_AudioSource?.Loop = false;

    protected override void OnEnabled()
    {
        if (GameManager.Instance is { state: GameState.Playing })
            StartRoutine(PlaySound());
        else
            Object.Active = false;
    }

    protected override void OnLateFrame()
    {
        if (m_CameraControl.IsAlive())
            Position = m_CameraControl.Position with { Y = Position.Y };
        var direction = (NextPosition(Position) - Position) with { Y = 0 };
        if (direction != Vector3.Zero)
            Rotation = Rotations.Look(direction);
    }

    private IEnumerator<Wait?> PlaySound()
    {
        while (m_AudioSource is not null)
        {
            m_AudioSource.Loop = true;
            m_AudioSource.Play();
            StartRoutine(CoroutineUtil.CoExecuteAction(Wait.Seconds(k_SoundSeconds), stopPlayLoop));
            yield return Wait.Seconds(k_Period);
        }
    }
}
