namespace Ironvale.Engine.Services;

public enum AdResult { Finished = 0, Skipped = 1, Failed = 2 }

/// <summary>Shows advertising videos. The game offers none unless the program installs a network.</summary>
public abstract class AdNetwork
{
    static AdNetwork() => GameLoop.Resetting += Installed.Clear;

    public static List<AdNetwork> Installed { get; } = [];

    public abstract string Name { get; }

    /// <summary>Whether a video is ready to be shown.</summary>
    public abstract bool IsLoaded { get; }

    public abstract void Load();

    /// <summary>
    /// Shows the loaded video. The callback gets the result, and the error if there was one. It is called on the main thread,
    /// even while game time stands still.
    /// </summary>
    public abstract void Show(Action<AdResult, string> ended);
}
