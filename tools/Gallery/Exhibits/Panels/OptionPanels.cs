/*
 * Opens the option panels, one for each exhibit, after putting in place what the panel is to show.
 * Sound, display and gamepad need such preparation: an audio manager, a setting in the profile or
 * an attached device. The others only change the panel.
 */
using Ironvale.Combat.Control;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Profile;
using Ironvale.UI.Framework;

namespace Ironvale.Gallery.Exhibits.Panels;

public sealed class PanelOptions : PanelExhibit
{
    public override string About => "the list of all options";

    protected override void Open(WindowsManager windows) => windows.ChangeTo(windows.m_ConfigJoyPanel, saveHistory: true);
}

public sealed class PanelSound : PanelExhibit
{
    public override string About => "how loud music and effects are";

    protected override void Open(WindowsManager windows)
    {
        var sound = new SceneObject("Sound");
        // The source is added to the same object before the manager, and the volume is set before
        // the panel opens, so that it can show 0.4.
        sound.Add<AudioSource>();
        sound.Add<AudioManager>().MusicVolume = 0.4f;
        windows.ChangeTo(windows.m_ConfigAudioPanel, saveHistory: true);
    }
}

public sealed class PanelDisplay : PanelExhibit
{
    public override string About => "language, quality and frame rate, with a list open";

    protected override void Open(WindowsManager windows)
    {
        PlayerDataManager.Instance!.showFPS = true;
        windows.ChangeTo(windows.m_ConfigAdvencedPanel, saveHistory: true);
        // Opens the last dropdown in the panel's tree, so the order of the options decides which
        // list is seen. It fails if there is none.
        windows.m_ConfigAdvencedPanel!.Object.GetAllInTree<Dropdown>()[^1].Open();
    }
}

public sealed class PanelGamepad : PanelExhibit
{
    public override string About => "the controls of a gamepad";

    protected override void Open(WindowsManager windows)
    {
        new SceneObject("Devices").Add<MyInputManager>();
        var pad = new InputDevice("Steel Pad");
        InputFeed.Attach(pad);
        windows.ChangeTo(windows.m_ConfigJoytickPanel, saveHistory: true);
        // The pad is attached before the panel opens, but its button is tapped only 0.6 seconds
        // later, when the panel can react to it.
        Foundation.KvQueueRunner.ExecuteAfterTime(0.6f, () => InputFeed.Tap(pad, PadControl.Action4));
    }
}

public sealed class PanelGamepadUnknown : PanelExhibit
{
    public override string About => "the question which gamepad is meant";

    /// <summary>
    /// Opens the same panel as PanelGamepad, but attaches no pad, and this alone makes the
    /// difference.
    /// </summary>
    protected override void Open(WindowsManager windows) => windows.ChangeTo(windows.m_ConfigJoytickPanel, saveHistory: true);
}

public sealed class PanelTouch : PanelExhibit
{
    public override string About => "the controls on a touch screen, to be arranged";

    protected override void Open(WindowsManager windows) => windows.ChangeTo(windows.m_ConfigTouchPanel, saveHistory: true);
}
