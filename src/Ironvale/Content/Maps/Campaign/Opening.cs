using Ironvale.Combat.Control;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Match;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>
/// Begins a level by showing an important place before the camera glides to the player. As soon as the player presses anything,
/// the camera jumps to the player's tank, so that nobody has to wait, or drives a tank at the edge of the picture.
/// </summary>
internal sealed class Opening : Component, INetworkSpawn
{
    /// <summary>The time for which the place is shown, in seconds of play.</summary>
    private const float LookTime = 2.4f;

    /// <summary>
    /// The seconds in which the camera moves to the player, and the value of its m_DampTime on the way, which makes the movement
    /// gentler than usual.
    /// </summary>
    private const float WayTime = 1.5f;
    private const float WayDampTime = 0.4f;

    private bool isDue;

    public Signal<SceneObject> onSpawn { get; } = new();

    /// <summary>Shows a place of the map.</summary>
    public static SceneObject At(Vector3 place)
    {
        var opening = new SceneObject("Opening") { Position = place };
        opening.Add<Opening>();
        return opening;
    }

    public void Spawn() => isDue = true;

    public void unSpawn() { }

    protected override void OnEnabled()
    {
        GameManager.s_NetworkSpawnInChield.Add(this);
        if (GameManager.Instance is { spawner: true })
            Spawn();
    }

    protected override void OnDisabled()
    {
        GameManager.s_NetworkSpawnInChield.Remove(this);
        CameraControl.ShowsOpening = false;
    }

    protected override void OnFrame()
    {
        if (!isDue || GameManager.Instance is not { CurrentOrNextState: GameState.Preround or GameState.Playing } match)
            return;
        isDue = false;
        if (match.m_CameraControl is { } camera)
            StartRoutine(Look(match, camera));
    }

    private IEnumerator<Wait?> Look(GameManager match, CameraControl camera)
    {
        CameraControl.s_Story.Add(Object);
        CameraControl.ShowsOpening = true;
        camera.SetStartPositionAndSize();
        var isEnded = false;
        yield return Wait.Until(() => match.state == GameState.Playing || IsEnded());
        var since = Clock.GameTime;
        yield return Wait.Until(() => Clock.HasPassed(since, LookTime) || IsEnded());
        CameraControl.s_Story.Remove(Object);
        var usual = camera.m_DampTime;
        camera.m_DampTime = WayDampTime;
        yield return Wait.Until(() => Clock.HasPassed(since, LookTime + WayTime) || IsEnded());
        camera.m_DampTime = usual;
        if (isEnded)
            camera.SetStartPositionAndSize();
        CameraControl.ShowsOpening = false;

        bool IsEnded() => isEnded |=
            Mouse.IsHeld() || TouchScreen.Touches.Count > 0
            || GameManager.OwnTank?.m_PlayMove?.playerInput?.PlayerActions is { AnyInUse: true };
    }
}
