using Ironvale.Combat.Control;
using Ironvale.Engine.Audio;

namespace Ironvale.Match.Objectives;

/// <summary>
/// An arrow in the middle of the screen that points along the way to the nearest target, or to the current stage of the level
/// while that has none. It plays a sound from time to time.
/// </summary>
public sealed class ArrowGo : Component
{
    // Seconds from one sound to the next, and those after which a sound stops repeating.
    private const float k_Period = 20;
    private const float k_SoundSeconds = 3;

    // The metres of the way that decide the arrow's direction.
    private const float k_Ahead = 9;

    private readonly Approach m_ToStage = new();

    public CameraControl? m_CameraControl { get; set; }

    public AudioSource? m_AudioSource { get; set; }

    /// <summary>Returns the position of the level's current stage. Without one, returns the ground below the arrow.</summary>
    public Vector3 NextPosition(Vector3 pArrowPosition) => AssingObjetiveArea.Current?.Position ?? pArrowPosition with { Y = 0 };

    /// <summary>Returns the way on which the player has to drive.</summary>
    public Approach FindWay()
    {
        if (MissionMark.Nearest is { } mark)
            return mark.Approach;
        m_ToStage.To(NextPosition(Position));
        return m_ToStage;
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
        var way = FindWay();
        var direction = (way.Ahead(k_Ahead) - way.Ahead(0)) with { Y = 0 };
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
