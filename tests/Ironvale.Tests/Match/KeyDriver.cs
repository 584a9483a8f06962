/*
 * Steers by comparing the way to Place with the camera's axes every frame and holding the arrow
 * keys that fit. OnFrame decides which keys should be down, and Hold turns changes into presses
 * and releases.
 */
using Ironvale.Engine.Input;
using Ironvale.Match;

namespace Ironvale.Tests.Match;

/// <summary>
/// Drives this device's tank towards a place with the arrow keys. Each key drives towards one edge of the screen.
/// </summary>
internal sealed class KeyDriver : Component
{
    /// <summary>
    /// The least share of the unit vector that calls for a key. A diagonal way has 0.71 on both
    /// axes and holds two keys.
    /// </summary>
    private const float Slant = 0.4f;

    private readonly HashSet<Key> held = [];

    public Vector2 Place { get; set; }

    protected override void OnFrame()
    {
        if (GameManager.s_Tanks.Find(static tank => tank.m_PlayerIdentity!.IsLocalPlayer) is not { m_Instance: var own })
            return;
        var camera = Scenes.Find("/CameraRig")!;
        var way = Vector3.Normalize(new Vector3(Place.X, own.Position.Y, Place.Y) - own.Position);
        var up = Vector3.Dot(way, Vector3.Normalize(camera.Forward with { Y = 0 }));
        var right = Vector3.Dot(way, camera.Right);
        Hold(Key.Up, up > Slant);
        Hold(Key.Down, up < -Slant);
        Hold(Key.Left, right < -Slant);
        Hold(Key.Right, right > Slant);
    }

    private void Hold(Key key, bool isHeld)
    {
        // Add and Remove return false if nothing changes, so a held key isn't pressed again.
        if (isHeld && held.Add(key))
            InputFeed.Press(key);
        else if (!isHeld && held.Remove(key))
            InputFeed.Release(key);
    }
}
