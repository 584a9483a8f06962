using Ironvale.Combat.Control;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;

namespace Ironvale.Match.Objectives;

/// <summary>
/// Points from the middle of the screen along the way to the nearest target or place of the mission. If there is none, it points
/// to the current stage of the level. It plays a sound from time to time. What the player sees are the arrows along this way.
/// </summary>
public sealed class ArrowGo : Component
{
    // The seconds between two starts of the sound, and the seconds for which it is repeated after each start.
    private const float k_Period = 20;
    private const float k_SoundSeconds = 3;

    public CameraControl? m_CameraControl { get; set; }

    public AudioSource? m_AudioSource { get; set; }

    /// <summary>Returns the position of the level's current stage. Without one, returns the ground below the arrow.</summary>
    public Vector3 NextPosition(Vector3 pArrowPosition) => AssingObjetiveArea.Current?.Position ?? pArrowPosition with { Y = 0 };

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
        var direction = MissionMark.Approach is { Goal: not null } way
            ? way.Ahead(Approach.Start) - way.Ahead(0)
            : NextPosition(Position) - Position;
        direction.Y = 0;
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
