namespace Ironvale.Match;

/// <summary>What is about to be played, or is being played.</summary>
public sealed class GameSettings : PersistentSingleton<GameSettings>
{
    private SceneItemDetail? selected;

    /// <summary>Raised whenever a match is set up, with its map.</summary>
    public event Action<SceneItemDetail?>? mapChanged;

    /// <summary>Null before one was chosen.</summary>
    [NotAuthored]
    public SceneItemDetail? map
    {
        get => selected;
        set
        {
            selected = value;
            mapChanged?.Invoke(value);
        }
    }
}
