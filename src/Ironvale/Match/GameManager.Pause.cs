using Ironvale.Engine.Audio;

namespace Ironvale.Match;

public sealed partial class GameManager
{
    private static bool s_Pause;

    public static bool GameInPause() => s_Pause;

    /// <summary>Stops game time and all sounds except those that go on in a pause, such as the clicks of menus.</summary>
    public static void Pause() => SetPause(true);

    public static void Resume() => SetPause(false);

    private static void SetPause(bool pause)
    {
        s_Pause = pause;
        Clock.TimeScale = pause ? 0 : 1;
        AudioListener.IsPaused = pause;
    }
}
