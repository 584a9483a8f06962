using Ironvale.Combat.Control;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;
using Ironvale.Net;

namespace Ironvale.UI.Framework;

/// <summary>
/// Short messages that rise over every screen and fade after a while. They come one after another, as soon as there is room.
/// </summary>
public sealed partial class WindowsManager
{
    private const float k_timeTransitionFadeToasts = 0.4f;
    private const float k_toastSize = 40;

    // How fast rows rise, in canvas units per second.
    private const float k_toastSpeed = 240;

    private static readonly Queue<ToastHolder> s_toastQueue = [];

    // The texts of all that wait or are shown.
    private static readonly List<string> s_toasts = [];

    private readonly List<ToastHolderInProgess> s_toastShow = [];
    private ObjectPool<InGameNotificationLink>? s_poolNotification;

    static WindowsManager() => GameLoop.Resetting += static () =>
    {
        s_toastQueue.Clear();
        s_toasts.Clear();
    };

    /// <summary>From its middle the rows rise. Its first child is the column in which they stand.</summary>
    public UiRect? m_NotificationPanel { get; set; }

    /// <summary>The row of a message.</summary>
    public Template? m_notificationPrefab { get; set; }

    /// <summary>An achievement is complete.</summary>
    public AudioClip? m_AchievementClip { get; set; }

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
        {
            Log.Info($"Message to the player: {message}");
            return;
        }
        if (!ignoreRepeat && ExistToast(message))
            return;
        s_toasts.Add(message);
        s_toastQueue.Enqueue(new ToastHolder(texture, audioClip, message, life, size));
    }

    /// <summary>Whether a message with that text is waiting or shown.</summary>
    public static bool ExistToast(string message) => s_toasts.Contains(message);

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
            Toast(Strings.GetValue("Geral.playerJoystickLost", lost.jostickName, lost.numPlayer), 6, 80, null, null, ignoreRepeat: false);
    }

    private void ShowToasts()
    {
        var hasRoom = HasRoomForToast();
        for (var i = s_toastShow.Count - 1; i >= 0; i--)
        {
            var shown = s_toastShow[i];
            // Those below rise faster while others wait.
            shown.notificationLink.moveTowardsFactor2 = hasRoom ? 1 : s_toastQueue.Count * 5 + 1;
            if (shown.endTime >= Clock.GameTime)
                continue;
            s_toastShow.RemoveAt(i);
            EndToast(shown);
        }
        if (hasRoom && s_toastQueue.TryDequeue(out var next))
            s_toastShow.Add(showToast(next));
    }

    private void EndToast(ToastHolderInProgess shown)
    {
        s_toasts.Remove(shown.toastHolder.message);
        Fade(shown.canvasGroup, 0, k_timeTransitionFadeToasts, () => s_poolNotification!.PutObject(shown.notificationLink));
    }

    // The newest row must have risen out of the next one's way.
    private bool HasRoomForToast() =>
        s_toastQueue.Count == 0 || s_toastShow.Count == 0
        || s_toastShow[^1].notificationLink.seekTransform!.OffsetMin.Y > s_toastQueue.Peek().size / 2 + 5;

    private ToastHolderInProgess showToast(ToastHolder toast)
    {
        s_poolNotification ??= new ObjectPool<InGameNotificationLink>(_ => CreateToastPool(), static link => link.Object.Active = false);
        var link = s_poolNotification.GetObject();
        link.Object.SiblingIndex = int.MaxValue;
        link.Object.Active = true;
        link.SetHeight(toast.size);
        link.PlaceAtStart();
        link.SetNotificationText(toast.message);
        link.notification!.SetNotificationIcon(toast.texture, toast.size - 6, toast.size - 6);
        var group = link.notification.Object.Require<UiGroup>();
        group.Alpha = 0;
        Fade(group, 1, 0.5f);
        // Panels that open now are not to cover it.
        StartRoutine(CoroutineUtil.CoExecuteAction(Wait.Seconds(0.2), () => m_NotificationPanel!.Object.SiblingIndex = int.MaxValue));
        AudioManager.PlaySoundUI(toast.audioClip);
        return new ToastHolderInProgess(toast, Clock.GameTime + toast.lifeTime + k_timeTransitionFadeToasts, group, link);
    }

    private InGameNotificationLink CreateToastPool()
    {
        var place = new SceneObject("notification", m_NotificationPanel!.Object.Children[0]);
        place.Add<UiRect>();
        var link = place.Add(new InGameNotificationLink { moveTowardsFactor = k_toastSpeed });
        var row = m_notificationPrefab!.Original.Copy(m_NotificationPanel.Object);
        row.Add<UiGroup>().TakesPointer = false;
        link.Link(row.Require<InGameNotification>());
        return link;
    }

    private static void Fade(UiGroup group, float to, float seconds, Action? then = null)
    {
        Tween.StopAll(group);
        Tween.Of(group).To(() => group.Alpha, alpha => group.Alpha = alpha, to, seconds).Call(() => then?.Invoke()).Play();
    }

    private readonly record struct ToastHolder(Texture? texture, AudioClip? audioClip, string message, float lifeTime, float size);

    private readonly record struct ToastHolderInProgess(
        ToastHolder toastHolder, double endTime, UiGroup canvasGroup, InGameNotificationLink notificationLink);
}
