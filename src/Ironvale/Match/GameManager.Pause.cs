namespace Ironvale.Match;

public sealed partial class GameManager
{
    public static bool GameInPause() => throw new NotImplementedException();

    /// <summary>Stops game time and all sounds.</summary>
    public static void Pause() => throw new NotImplementedException();

    public static void Resume() => throw new NotImplementedException();
}
