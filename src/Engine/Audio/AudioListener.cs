namespace Ironvale.Engine.Audio;

/// <summary>
/// The point from which positional sounds are heard. If several are enabled, the one that was enabled first counts.
/// </summary>
public sealed class AudioListener : Component
{
    private static readonly List<AudioListener> Listening = [];

    static AudioListener() => GameLoop.Resetting += () =>
    {
        Listening.Clear();
        IsPaused = false;
    };

    /// <summary>The listener in use, or null.</summary>
    public static AudioListener? Active => Listening.Count > 0 ? Listening[0] : null;

    /// <summary>Pauses every sound, except those of sources with <see cref="AudioSource.PlaysInPause"/>.</summary>
    public static bool IsPaused { get; set; }

    /// <summary>
    /// The object, such as the camera, whose direction decides which sounds are on the left or right. Null for the listener's own
    /// object.
    /// </summary>
    public SceneObject? TurnsWith { get; set; }

    internal Vector3 Right => (TurnsWith.Alive() ?? Object).Right;

    protected internal override void OnEnabled() => Listening.Add(this);

    protected internal override void OnDisabled() => Listening.Remove(this);
}
