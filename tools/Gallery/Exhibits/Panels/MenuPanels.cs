/*
 * Shows the main menu, some panels reached from it, and the boxes and short messages that lie over
 * menus. PanelExhibit has built the windows and the main menu is ready when Open is called, so an
 * exhibit that changes no panel leaves that menu in view. The others ask the WindowsManager for
 * one panel or box. Where a box takes actions for its answers, null is passed, since nobody
 * answers.
 */
using Ironvale.Combat.Control;
using Ironvale.Engine.Input;
using Ironvale.Engine.Localisation;
using Ironvale.Profile;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.Gallery.Exhibits.Panels;

public sealed class PanelMain : TogetherPanels
{
    public override string About => "the main menu";

    protected override void Open(WindowsManager windows) => Equip(PlayerDataManager.Instance!);
}

public sealed class PanelMainWithPad : PanelExhibit
{
    public override string About => "the main menu as players with a gamepad see it";

    protected override void Open(WindowsManager windows)
    {
        // The manager is added before the pad is attached, and the tap then gives it input from
        // the pad.
        new SceneObject("Devices").Add<MyInputManager>();
        var pad = new InputDevice("Pad");
        InputFeed.Attach(pad);
        InputFeed.Tap(pad, PadControl.DPadUp);
    }
}

public sealed class PanelAbout : PanelExhibit
{
    public override string About => "version, licences and thanks";

    protected override void Open(WindowsManager windows) => windows.ChangeTo(windows.m_ConfigPanel, saveHistory: true);
}

public sealed class PanelReadMe : PanelExhibit
{
    public override string About => "a long text";

    protected override void Open(WindowsManager windows) => windows.ShowReadme(Texts.GetLong("Geral.LicenceThird"));
}

public sealed class PanelLoading : PanelExhibit
{
    public override string About => "what fills the time while a match loads";

    protected override void Open(WindowsManager windows)
    {
        windows.ShowSplashInProgress();
        // No match is loading here, so the bar is set by hand to 60 percent, after the splash has
        // been shown.
        windows.loadPanel!.Object.Require<UIPanelLoading>().sliderProgress.Value = 0.6f;
    }
}

public sealed class BoxMessage : PanelExhibit
{
    public override string About => "a message over a menu";

    protected override void Open(WindowsManager windows) => windows.ShowMessage(Strings.CheckConnectInternet);
}

public sealed class BoxQuestion : PanelExhibit
{
    public override string About => "a question with three answers";

    /// <summary>
    /// Each of the three labels is followed by its action, which is null here.
    /// </summary>
    protected override void Open(WindowsManager windows) => windows.ShowGenericQuestion(
        Strings.GetValue("UINewVersion.Title"), Strings.GetValue("UINewVersion.Text"),
        Strings.GetValue("UINewVersion.bbUpdate"), null, Strings.Cancel, null, Strings.GetValue("MainPanel.bb_quit"), null);
}

public sealed class BoxWait : PanelExhibit
{
    public override string About => "the wait spinner";

    protected override void Open(WindowsManager windows) => windows.ShowWait();
}

public sealed class BoxCountdown : PanelExhibit
{
    public override string About => "the countdown to a match";

    /// <summary>
    /// With autoClose off, the box is not told to close itself when the count ends.
    /// </summary>
    protected override void Open(WindowsManager windows) =>
        windows.ShowCount(8, Strings.GetValue("MultiPlayerMods.FreeForAllName"), autoClose: false);
}

public sealed class BoxMessages : PanelExhibit
{
    public override string About => "short messages that come one after another";

    protected override void Open(WindowsManager windows)
    {
        // The three calls follow at once without a delay, so putting the messages in sequence is
        // left to Toast.
        WindowsManager.Toast(Strings.GetValue("Geral.PlayerEnterGame", "Valentina"), 4);
        WindowsManager.Toast(Strings.DecresseLevelMsg, 4);
        WindowsManager.Toast(Strings.GetValue("Geral.PlayerKillerKilled", "Otto", "Valentina"), 4);
    }
}
