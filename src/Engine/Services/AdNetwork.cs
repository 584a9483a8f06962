namespace Ironvale.Engine.Services;

public enum AdResult { Finished = 0, Skipped = 1, Failed = 2 }

/// <summary>Shows advertising videos. No network is installed unless the program does so, and then nothing is offered.</summary>
public abstract class AdNetwork
{
    static AdNetwork() => GameLoop.Resetting += Installed.Clear;

    public static List<AdNetwork> Installed { get; } = [];

    public abstract string Name { get; }

    /// <summary>Whether a video can be shown now.</summary>
    public abstract bool IsLoaded { get; }

    public abstract void Load();

    /// <summary>Shows the loaded video. The answer comes on the main thread, also while the game's time stands still.</summary>
    public abstract void Show(Action<AdResult, string> ended);
}
