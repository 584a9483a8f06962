namespace Ironvale.Engine.Audio;

/// <summary>
/// The ears. Of several running ones the first that was enabled hears; switch between them with their Enabled flags.
/// </summary>
public sealed class AudioListener : Component
{
    private static readonly List<AudioListener> Listening = [];

    static AudioListener() => GameLoop.Resetting += () =>
    {
        Listening.Clear();
        IsPaused = false;
    };

    /// <summary>The one that hears, or null.</summary>
    public static AudioListener? Active => Listening.Count > 0 ? Listening[0] : null;

    /// <summary>Halts every sound where it is, except those that go on in a pause.</summary>
    public static bool IsPaused { get; set; }

    /// <summary>Left and right are this object's, such as the camera's, instead of its own.</summary>
    public SceneObject? TurnsWith { get; set; }

    internal Vector3 Right => (TurnsWith.Alive() ?? Object).Right;

    protected internal override void OnEnabled() => Listening.Add(this);

    protected internal override void OnDisabled() => Listening.Remove(this);
}
