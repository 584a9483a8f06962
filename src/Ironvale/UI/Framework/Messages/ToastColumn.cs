using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;
using Ironvale.Net;
using Ironvale.UI.Hud;

namespace Ironvale.UI.Framework;

/// <summary>
/// Shows short messages: in menus one after another, in a match in a column, in which each rises as soon as there is room.
/// </summary>
/// <param name="start">The rectangle from whose middle the rows rise. Its first child is the column.</param>
/// <param name="row">The template of a row; it has an <see cref="InGameNotification"/>.</param>
internal sealed class ToastColumn(UiRect start, Template row)
{
    private const float k_FadeIn = 0.5f;
    private const float k_FadeOut = 0.4f;

    // Seconds in which a message appears and a player reads it.
    private const float k_Reading = 2;

    // The speed at which rows rise, in canvas units per second.
    private const float k_Speed = 240;

    private readonly List<Message> m_waiting = [];

    // Messages from before a match that the player hasn't read yet. They are shown after it.
    private readonly List<Message> m_afterMatch = [];

    // The rows that are shown, the oldest first.
    private readonly List<Shown> m_shown = [];

    // The rows that fade out.
    private readonly List<Shown> m_fading = [];

    private ObjectPool<InGameNotificationLink>? m_links;

    /// <summary>
    /// Whether the messages are at the left side of the screen, as during a match. Their texts are then aligned to the left
    /// instead of centred.
    /// </summary>
    public bool IsAside
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (value)
            {
                m_afterMatch.AddRange(m_waiting.Where(static message => message.Matter == ToastMatter.Anything));
                m_waiting.RemoveAll(static message => message.Matter != ToastMatter.Match);
            }
            else
            {
                m_waiting.AddRange(m_afterMatch);
                m_afterMatch.Clear();
            }
            foreach (var shown in m_shown)
                PutAside(shown.Link);
        }
    }

    /// <summary>Whether no message is shown or waiting.</summary>
    public bool IsEmpty => !IsShown && m_waiting.Count == 0;

    /// <summary>Whether any message is visible, even if it fades in or out.</summary>
    public bool IsShown => m_shown.Count > 0 || m_fading.Count > 0;

    /// <summary>Whether a message is waiting or shown that says why the last match ended.</summary>
    public bool TellsEnd => m_waiting.Concat(m_shown.Select(static shown => shown.Message))
        .Any(static message => message.Matter == ToastMatter.EndOfMatch);

    /// <summary>The area that the visible messages cover, in pixels from the lower left corner; null without any.</summary>
    public Rect? Area
    {
        get
        {
            Rect? all = null;
            foreach (var rows in (ReadOnlySpan<List<Shown>>)[m_shown, m_fading])
            {
                foreach (var row in rows)
                {
                    var plate = row.Link.notification!.m_NotificationText!.Object.Parent!.Require<UiRect>().ScreenArea;
                    all = all?.Including(plate) ?? plate;
                }
            }
            return all;
        }
    }

    /// <summary>
    /// Whether no message can be shown now, for example because a dialog is open. Meanwhile new ones wait, and those that were
    /// shown only briefly are shown again later.
    /// </summary>
    public bool IsCovered
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (value)
                Postpone();
        }
    }

    /// <param name="text">The text in the player's language.</param>
    /// <param name="life">The seconds for which the message is shown.</param>
    /// <param name="size">The height of the row in canvas units.</param>
    /// <param name="icon">The icon; null for none.</param>
    /// <param name="sound">The sound that is played when the message appears.</param>
    /// <param name="matter">What the message is about.</param>
    public void Add(string text, float life, float size, Texture? icon, AudioClip? sound, ToastMatter matter)
    {
        var message = new Message(text, life, size, icon, sound, matter);
        if (matter is not (ToastMatter.EndOfMatch or ToastMatter.Answer))
        {
            m_waiting.Add(message);
            return;
        }
        // The new message replaces an older answer.
        Forget(ToastMatter.Answer);
        Postpone();
        m_waiting.Insert(0, message);
    }

    /// <summary>Whether a message with this text is waiting or shown.</summary>
    public bool Has(string text) =>
        m_waiting.Concat(m_afterMatch).Any(message => message.Text == text)
        || m_shown.Exists(shown => shown.Message.Text == text);

    public void Clear()
    {
        m_waiting.Clear();
        m_afterMatch.Clear();
        FadeShown();
    }

    /// <summary>
    /// Hides the messages immediately, without fading them out. While a scene loads, the picture may stand still and would show
    /// them half faded.
    /// </summary>
    public void CoverAtOnce()
    {
        IsCovered = true;
        foreach (var (_, _, group, link) in m_shown.Concat(m_fading))
        {
            Tween.StopAll(group);
            m_links!.PutObject(link);
        }
        m_shown.Clear();
        m_fading.Clear();
    }

    /// <summary>Fades out the shown messages with this text, and removes the waiting ones.</summary>
    public void TakeBack(string text)
    {
        m_waiting.RemoveAll(message => message.Text == text);
        m_afterMatch.RemoveAll(message => message.Text == text);
        for (var i = 0; i < m_shown.Count; i++)
        {
            if (m_shown[i].Message.Text == text)
                m_shown[i] = m_shown[i] with { EndTime = Clock.GameTime };
        }
    }

    /// <summary>Removes all messages about a matter that is outdated.</summary>
    public void Forget(ToastMatter matter)
    {
        m_waiting.RemoveAll(message => message.Matter == matter);
        foreach (var (message, _, group, link) in m_shown.Concat(m_fading))
        {
            if (message.Matter != matter)
                continue;
            Tween.StopAll(group);
            m_links!.PutObject(link);
        }
        m_shown.RemoveAll(shown => shown.Message.Matter == matter);
        m_fading.RemoveAll(shown => shown.Message.Matter == matter);
    }

    /// <summary>Updates the column. Call it once per frame.</summary>
    public void Advance()
    {
        if (IsCovered)
            m_waiting.RemoveAll(static message => message.Matter == ToastMatter.Answer);
        var hasRoom = HasRoom();
        for (var i = m_shown.Count - 1; i >= 0; i--)
        {
            var message = m_shown[i];
            // Rows rise faster while others wait.
            message.Link.moveTowardsFactor2 = hasRoom ? 1 : m_waiting.Count * 5 + 1;
            if (message.EndTime >= Clock.GameTime)
                continue;
            m_shown.RemoveAt(i);
            m_fading.Add(message);
            Fade(message.Group, 0, k_FadeOut, () =>
            {
                m_fading.Remove(message);
                m_links!.PutObject(message.Link);
            });
        }
        if (!hasRoom || IsCovered || m_waiting is not [var next, ..])
            return;
        m_waiting.RemoveAt(0);
        m_shown.Add(Show(next));
    }

    /// <summary>Fades out all messages. Those that the player can't have read yet, except answers, are shown later.</summary>
    private void Postpone()
    {
        m_waiting.InsertRange(0, m_shown
            .Where(static shown => shown.Message.Matter != ToastMatter.Answer
                && shown.EndTime - Clock.GameTime > shown.Message.Life + k_FadeOut - k_Reading)
            .Select(static shown => shown.Message));
        FadeShown();
    }

    private void FadeShown()
    {
        for (var i = 0; i < m_shown.Count; i++)
            m_shown[i] = m_shown[i] with { EndTime = Clock.GameTime };
    }

    // In a match, the next message can appear as soon as the newest has risen far enough.
    private bool HasRoom() => m_waiting.Count == 0
        || (IsAside ? m_shown.Count == 0 || m_shown[^1].Link.seekTransform!.OffsetMin.Y > m_waiting[0].Size / 2 + 5 : !IsShown);

    private Shown Show(Message message)
    {
        m_links ??= new ObjectPool<InGameNotificationLink>(_ => MakeLink(), static link => link.Object.Active = false);
        var link = m_links.GetObject();
        link.Object.SiblingIndex = int.MaxValue;
        link.Object.Active = true;
        link.SetHeight(message.Size);
        link.PlaceAtStart();
        link.SetNotificationText(message.Text);
        link.notification!.SetNotificationIcon(message.Icon, message.Size - 6, message.Size - 6);
        PutAside(link);
        var group = link.notification.Object.Require<UiGroup>();
        group.Alpha = 0;
        Fade(group, 1, k_FadeIn);
        // A panel that opens at the same time must not cover the message.
        Tween.Of(start).Wait(0.2f).Call(() => start.Object.SiblingIndex = int.MaxValue).Play();
        AudioManager.PlaySoundUI(message.Sound);
        return new Shown(message, Clock.GameTime + message.Life + k_FadeOut, group, link);
    }

    private void PutAside(InGameNotificationLink link)
    {
        var row = link.notification!.Object;
        row.Require<RowLayout>().Align = IsAside ? Align.Left : Align.Centre;
    }

    private InGameNotificationLink MakeLink()
    {
        var place = new SceneObject("notification", start.Object.Children[0]);
        place.Add<UiRect>();
        var link = place.Add(new InGameNotificationLink { moveTowardsFactor = k_Speed });
        var copy = row.Make(start.Object);
        copy.Add<UiGroup>().TakesPointer = false;
        link.Link(copy.Require<InGameNotification>());
        return link;
    }

    private static void Fade(UiGroup group, float to, float seconds, Action? then = null)
    {
        Tween.StopAll(group);
        Tween.Of(group).To(() => group.Alpha, alpha => group.Alpha = alpha, to, seconds).Call(() => then?.Invoke()).Play();
    }

    private readonly record struct Message(
        string Text, float Life, float Size, Texture? Icon, AudioClip? Sound, ToastMatter Matter);

    private readonly record struct Shown(Message Message, double EndTime, UiGroup Group, InGameNotificationLink Link);
}
