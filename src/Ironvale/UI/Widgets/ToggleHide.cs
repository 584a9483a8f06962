using Ironvale.Engine.Audio;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Widgets;

/// <summary>Plays a sound when the toggle on its object changes. It can also switch between two pictures.</summary>
public sealed class ToggleHide : Component
{
    private Toggle? m_Toggle;
    private bool m_DisableSound;

    /// <summary>
    /// The picture while the toggle is off. While it is on, the toggle's own mark is shown instead. Null if only the sound is
    /// needed.
    /// </summary>
    public Graphic? graphic { get; set; }

    public AudioClip? m_pressClip { get; set; }

    /// <summary>Switches the sound on or off. Switch it off to set the toggle by code without a sound.</summary>
    public void SoundEnabled(bool enabled) => m_DisableSound = !enabled;

    public void ShowState(bool value)
    {
        if (graphic is null || m_Toggle is not { Mark: { } mark } toggle)
            return;
        graphic.Object.Active = !value;
        mark.Object.Active = value;
        toggle.TargetGraphic = value ? mark : graphic;
    }

    protected override void OnFirstFrame()
    {
        m_Toggle = Object.Require<Toggle>();
        m_Toggle.Changed.Add(OnChanged);
        ShowState(m_Toggle.IsOn);
    }

    private void OnChanged(bool value)
    {
        if (!m_DisableSound)
            AudioManager.PlaySoundUI(m_pressClip);
        ShowState(value);
    }
}
