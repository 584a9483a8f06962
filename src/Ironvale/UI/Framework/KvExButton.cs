using Ironvale.Combat.Control;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Framework;

/// <summary>
/// Adds a sound, content that moves down while pressed, and a gamepad's shortcut to the button on its object. The shortcut works
/// even if another control has the focus, and a hint shows it while a gamepad is used. During a match, when nothing has the focus,
/// a key can do the same.
/// </summary>
public sealed class KvExButton : Component, IUiListener
{
    private const float k_clickDelay = 0.2f;
    private const float k_submitSeconds = 0.1f;

    private readonly List<(UiRect Rect, float Y)> m_moved = [];
    private Button? m_button;
    private Sprite? m_OrigeSprite;
    private bool m_press;

    /// <summary>Asked before the shortcut clicks the button. If the last listener returns false, there is no click.</summary>
    public event Func<bool>? handleJoyClick;

    /// <summary>The gamepad's control for the shortcut; none for no shortcut.</summary>
    public PadControl joyButtonAction { get; set; }

    /// <summary>The hint that shows the shortcut's control.</summary>
    public SceneObject? joyButton { get; set; }

    /// <summary>The key that does the same as the gamepad's control; none for no key.</summary>
    public Key key { get; set; }

    /// <summary>The hint that shows the key.</summary>
    public SceneObject? keyCap { get; set; }

    public AudioClip? pressClip { get; set; }

    /// <summary>The picture of the button while it is pressed; null to keep its own.</summary>
    public Sprite? m_PressSprite { get; set; }

    /// <summary>The distance that the content moves down, in canvas units.</summary>
    public float m_MoveOnClickBy { get; set; } = 20;

    private Button Button => m_button ??= Object.Require<Button>();

    /// <summary>Switches the button, its background and its first child on or off. A fixed name that nothing uses.</summary>
    public void EnabledAll(bool enabled)
    {
        Enabled = Button.Enabled = enabled;
        if (Button.TargetGraphic is { } graphic)
            graphic.Enabled = enabled;
        if (Object.Children.Count > 0)
            Object.Children[0].Active = enabled;
    }

    public void Hear(UiEvent happened)
    {
        switch (happened.Kind)
        {
            case UiEventKind.Press:
                ButtonDown();
                break;
            case UiEventKind.Submit:
                ButtonDown();
                if (Object.ActiveInTree)
                    StartRoutine(CoroutineUtil.CoExecuteAction(Wait.RealSeconds(k_submitSeconds), ButtonUp));
                break;
            case UiEventKind.Release:
                ButtonUp();
                break;
            case UiEventKind.Enter:
                ButtonEnter();
                break;
            case UiEventKind.Exit:
                ButtonExit();
                break;
        }
    }

    public void ButtonDown()
    {
        if (!Button.IsInteractable)
            return;
        AudioManager.PlaySoundUI(pressClip);
        m_press = true;
        if (m_PressSprite is not null && Button.TargetGraphic is Image image && m_OrigeSprite is null)
        {
            m_OrigeSprite = image.Sprite;
            image.Sprite = m_PressSprite;
        }
        if (m_moved.Count > 0)
            return;
        foreach (var child in Object.Children)
        {
            if (child.Active && child.Get<UiRect>() is { } rect)
                m_moved.Add((rect, rect.AnchoredPosition.Y - m_MoveOnClickBy));
        }
        foreach (var (rect, y) in m_moved)
            rect.AnchoredPosition = rect.AnchoredPosition with { Y = y };
    }

    public void ButtonUp()
    {
        ButtonExit();
        m_press = false;
    }

    /// <summary>Shows the button as pressed again when the pointer returns during a press.</summary>
    public void ButtonEnter()
    {
        if (m_press)
            ButtonDown();
    }

    /// <summary>Shows the button as not pressed. The press continues if the pointer returns.</summary>
    public void ButtonExit()
    {
        foreach (var (rect, y) in m_moved)
        {
            // If the position has changed meanwhile, a layout has already put the content back.
            if (rect.IsAlive() && rect.AnchoredPosition.Y == y)
                rect.AnchoredPosition += new Vector2(0, m_MoveOnClickBy);
        }
        m_moved.Clear();
        if (m_OrigeSprite is not null && Button.TargetGraphic is Image image)
            image.Sprite = m_OrigeSprite;
        m_OrigeSprite = null;
    }

    protected override void OnEnabled() => ButtonUp();

    protected override void OnFrame()
    {
        if (joyButtonAction == PadControl.None || !Button.IsInteractable || WindowsManager.IsCovered(Object))
            return;
        var usesPad = MyInputManager.s_InputMod;
        joyButton?.Active = usesPad;
        keyCap?.Active = !usesPad && !KvSystemInfo.IsTouchSuported();
        var isPressed = (usesPad && IsShortcutPressed()) || (key != Key.None && Keyboard.WasPressed(key));
        if (isPressed && (handleJoyClick?.Invoke() ?? true))
            StartRoutine(ClickSoon());
    }

    private bool IsShortcutPressed()
    {
        var device = InputDevices.Active;
        return (device[joyButtonAction].WasPressed
                || (joyButtonAction == PadControl.Action1 && device[PadControl.Button0].WasPressed))
            && Object.GetInAncestors<UIStrayPresses>() is not { IsWaiting: true };
    }

    private IEnumerator<Wait?> ClickSoon()
    {
        yield return Wait.RealSeconds(k_clickDelay);
        // The panel may have been covered meanwhile.
        if (!WindowsManager.IsCovered(Object))
            Button.Submit();
    }
}
