using Ironvale.Combat.Control;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Framework;

/// <summary>Short messages over every screen. The <see cref="ToastColumn"/> shows them one after another.</summary>
public sealed partial class WindowsManager
{
    private const float k_toastSize = 40;

    private ToastColumn? m_toasts;

    /// <summary>From its middle the rows rise. Its first child is the column in which they stand.</summary>
    public UiRect? m_NotificationPanel { get; set; }

    /// <summary>The row of a message.</summary>
    public Template? m_notificationPrefab { get; set; }

    /// <summary>An achievement is complete.</summary>
    public AudioClip? m_AchievementClip { get; set; }

    private ToastColumn Toasts => m_toasts ??= new ToastColumn(m_NotificationPanel!, m_notificationPrefab!);

    /// <summary>A short message for so many seconds. One that is waiting or shown already is not repeated unless asked.</summary>
    public static void Toast(string message, float life, bool ignoreRepeat = false) =>
        Toast(message, life, k_toastSize, null, null, ignoreRepeat);

    /// <param name="message">In the player's language.</param>
    /// <param name="life">Seconds.</param>
    /// <param name="size">Height in canvas units.</param>
    /// <param name="texture">An icon, or null.</param>
    /// <param name="audioClip">Plays as it appears.</param>
    /// <param name="ignoreRepeat">Shows it even if the same text is waiting or shown.</param>
    /// <param name="isNews">Whether it is about a match, and of no interest after that.</param>
    public static void Toast(
        string message, float life, float size, Texture? texture, AudioClip? audioClip, bool ignoreRepeat, bool isNews = false)
    {
        if (!InstanceExists)
            Log.Info($"Message to the player: {message}");
        else if (ignoreRepeat || !ExistToast(message))
            Instance.Toasts.Add(message, life, size, texture, audioClip, isNews);
    }

    /// <summary>What happens in a match, for so many seconds. Nobody who has left it wants to know.</summary>
    public static void TellNews(string message, float life, bool ignoreRepeat = false) =>
        Toast(message, life, k_toastSize, null, null, ignoreRepeat, isNews: true);

    /// <summary>What a message has said is no longer so.</summary>
    public static void TakeBack(string message)
    {
        if (InstanceExists)
            Instance.Toasts.TakeBack(message);
    }

    /// <summary>Whether a message with that text is waiting or shown.</summary>
    public static bool ExistToast(string message) => InstanceExists && Instance.Toasts.Has(message);

    /// <summary>Lets those that are shown fade, and forgets those that wait.</summary>
    public void ClearToasts() => m_toasts?.Clear();

    /// <summary>Called once when the program starts: from then on a lost gamepad is told to the player.</summary>
    public static void InitListener() => TimeEventManager.addListener("EVT.PLAYER_JOYSTICK_LOST", onJoystickPlayerLost);

    /// <summary>Tells that the player came nearer to an achievement, or has it.</summary>
    public void DisplayMessageAchievement(string description, Texture? picture, bool isPartial)
    {
        if (isPartial)
            Toast(description, 4, 60, picture, null, ignoreRepeat: false);
        else
            Toast(description, 8, 80, picture, m_AchievementClip, ignoreRepeat: false);
    }

    private static void onJoystickPlayerLost(object? payload)
    {
        if (payload is PlayerJoystickLost lost)
            Toast(
                Strings.GetValue("Geral.playerJoystickLost", lost.jostickName, lost.numPlayer), 6, 80, null, null,
                ignoreRepeat: false);
    }
}
