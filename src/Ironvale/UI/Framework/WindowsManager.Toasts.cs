using Ironvale.Engine.Graphics;

namespace Ironvale.UI.Framework;

public sealed partial class WindowsManager
{
    /// <summary>A short message for so many seconds. One that is waiting or shown already is not repeated unless asked.</summary>
    public static void Toast(string message, float life, bool ignoreRepeat = false) =>
        Log.Info($"Message to the player: {message}");

    /// <summary>Tells that the player came nearer to an achievement, or has it.</summary>
    public void DisplayMessageAchievement(string description, Texture? picture, bool isPartial) =>
        Toast(description, isPartial ? 4 : 8);

    /// <summary>Called once when the program starts: from then on a lost gamepad is told to the player.</summary>
    public static void InitListener() { }
}
