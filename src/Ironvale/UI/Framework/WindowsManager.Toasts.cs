using Ironvale.Combat.Control;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Framework;

/// <summary>Shows short messages over every panel, in a <see cref="ToastColumn"/>.</summary>
public sealed partial class WindowsManager
{
    private const float k_toastSize = 40;
    private const float k_twoLinesSize = 52;

    // Long, because a player who is suddenly in the menus looks around there first.
    private const float k_endSeconds = 8;

    private ToastColumn? m_toasts;

    /// <summary>The rectangle from whose middle the rows rise. Its first child is the column.</summary>
    public UiRect? m_NotificationPanel { get; set; }

    /// <summary>The template of a message's row.</summary>
    public Template? m_notificationPrefab { get; set; }

    /// <summary>The sound for a completed achievement.</summary>
    public AudioClip? m_AchievementClip { get; set; }

    private ToastColumn Toasts => m_toasts ??= new ToastColumn(m_NotificationPanel!, m_notificationPrefab!);

    /// <summary>
    /// Shows a short message for a number of seconds. If the same text is already waiting or shown, it is not repeated unless
    /// <paramref name="ignoreRepeat"/> is true.
    /// </summary>
    public static void Toast(string message, float life, bool ignoreRepeat = false) =>
        Toast(message, life, message.Contains('\n') ? k_twoLinesSize : k_toastSize, null, null, ignoreRepeat);

    /// <param name="message">The text in the player's language.</param>
    /// <param name="life">The seconds for which the message is shown.</param>
    /// <param name="size">The height of the row in canvas units.</param>
    /// <param name="texture">The icon; null for none.</param>
    /// <param name="audioClip">The sound that is played when the message appears.</param>
    /// <param name="ignoreRepeat">Whether to show the message even if the same text is waiting or shown.</param>
    /// <param name="matter">What the message is about.</param>
    public static void Toast(
        string message, float life, float size, Texture? texture, AudioClip? audioClip, bool ignoreRepeat,
        ToastMatter matter = ToastMatter.Anything)
    {
        if (!InstanceExists)
            Log.Info($"Message to the player: {message}");
        else if (ignoreRepeat || !ExistToast(message))
            Instance.Toasts.Add(message, life, size, texture, audioClip, matter);
    }

    /// <summary>
    /// Shows a message about the match for a number of seconds. It is removed when the player leaves the match.
    /// </summary>
    public static void TellNews(string message, float life, bool ignoreRepeat = false) =>
        Toast(message, life, k_toastSize, null, null, ignoreRepeat, ToastMatter.Match);

    /// <summary>
    /// Answers at once to what the player has just done, before all other messages. If no message can be shown now, the answer is
    /// dropped, because it wouldn't matter later.
    /// </summary>
    public static void Answer(string message, float life) =>
        Toast(message, life, k_toastSize, null, null, ignoreRepeat: false, ToastMatter.Answer);

    /// <summary>
    /// Tells a player in the menus why the last match has ended, before all other messages. <see cref="ForgetEnd"/> removes the
    /// message.
    /// </summary>
    public static void TellEnd(string reason) =>
        Toast(reason, k_endSeconds, k_toastSize, null, null, ignoreRepeat: true, ToastMatter.EndOfMatch);

    /// <summary>Called when the player goes on to another game, where the end of the last one doesn't matter any more.</summary>
    public void ForgetEnd() => Toasts.Forget(ToastMatter.EndOfMatch);

    /// <summary>Removes a message that is no longer true.</summary>
    public static void TakeBack(string message)
    {
        if (InstanceExists)
            Instance.Toasts.TakeBack(message);
    }

    /// <summary>Whether a message with this text is waiting or shown.</summary>
    public static bool ExistToast(string message) => InstanceExists && Instance.Toasts.Has(message);

    /// <summary>Fades out the shown messages and removes the waiting ones.</summary>
    public void ClearToasts() => m_toasts?.Clear();

    /// <summary>Starts to report lost gamepads to the player. Called once when the program starts.</summary>
    public static void InitListener() => TimeEventManager.addListener("EVT.PLAYER_JOYSTICK_LOST", onJoystickPlayerLost);

    /// <summary>Shows that the player has made progress with an achievement, or has reached it.</summary>
    public void DisplayMessageAchievement(string description, Texture? picture, bool isPartial)
    {
        if (isPartial)
            Toast(description, 4, k_twoLinesSize, picture, null, ignoreRepeat: false);
        else
            Toast(description, 8, k_twoLinesSize, picture, m_AchievementClip, ignoreRepeat: false);
    }

    private static void onJoystickPlayerLost(object? payload)
    {
        if (payload is PlayerJoystickLost lost)
            Toast(
                Strings.GetValue("Geral.playerJoystickLost", lost.jostickName, lost.numPlayer), 6);
    }
}
