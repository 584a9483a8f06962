using Ironvale.Combat.Control;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Framework;

/// <summary>Short messages over every screen. The <see cref="ToastColumn"/> shows them one after another.</summary>
public sealed partial class WindowsManager
{
    private const float k_toastSize = 40;

    // In canvas units from the lower left corner: beside the arrows at the edge, above the controls' hint and what the dead see.
    private const float k_sideX = 84;
    private const float k_sideY = 146;
    private const float k_sideLift = 50;
    private const float k_belowResults = 16;

    private ToastColumn? m_toasts;
    private float? m_toastLift;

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
    public static void Toast(string message, float life, float size, Texture? texture, AudioClip? audioClip, bool ignoreRepeat)
    {
        if (!InstanceExists)
            Log.Info($"Message to the player: {message}");
        else if (ignoreRepeat || !ExistToast(message))
            Instance.Toasts.Add(message, life, size, texture, audioClip);
    }

    /// <summary>Whether a message with that text is waiting or shown.</summary>
    public static bool ExistToast(string message) => InstanceExists && Instance.Toasts.Has(message);

    /// <summary>Lets messages stand at the left, where they cover little of a battle, or in the middle again.</summary>
    public void PutToastsAside(bool aside)
    {
        if (m_NotificationPanel is not { Object.Children: [var column, ..] } start)
            return;
        Toasts.IsAside = aside;
        m_toastLift ??= column.Require<UiRect>().AnchoredPosition.Y;
        // Rows begin around its pivot.
        if (aside)
            start.At(Align.BottomLeft, k_sideX + start.Width / 2, k_sideY, start.Width, 0).Pivot = new Vector2(0.5f, 0);
        else
            start.At(Align.Bottom, 0, 0, start.Width, 0);
        column.Require<UiRect>().AnchoredPosition = new Vector2(0, aside ? k_sideLift : m_toastLift.Value);
    }

    /// <summary>Lets messages stand right above the screen's edge, below the results of a match.</summary>
    public void PutToastsBelowResults()
    {
        PutToastsAside(false);
        m_NotificationPanel?.Object.Children[0].Require<UiRect>().AnchoredPosition = new Vector2(0, k_belowResults);
    }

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
