/*
 * Tests that options take effect at once, survive a restart and belong to the player who set them.
 * A typical test places the services that follow the settings with PlaceWhatFollows, changes
 * controls on a panel, leaves by "Back" and calls Restart. Services are placed again after a
 * restart when the test asks them for the restored values. Volumes occur in two scales: sliders
 * and MusicVolume of AudioManager run from 0 to 1, while the profile and the properties ending in
 * Log10 hold decibels.
 */
using Ironvale.Content.Panels;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Localisation;
using Ironvale.Engine.UI;
using Ironvale.Garage.Rewards;
using Ironvale.Profile;
using Ironvale.UI.Hud;
using Ironvale.UI.Menus;
using Ironvale.UI.Options;

namespace Ironvale.Tests.UI;

public class OptionTests : ScreenTest
{
    [Fact]
    public void Language_quality_and_volumes_apply_at_once_and_after_a_restart()
    {
        PlaceWhatFollows();
        Windows.ChangeTo(Windows.m_ConfigAdvencedPanel, saveHistory: true);
        GameLoop.StepFor(0.1);
        var display = Windows.m_ConfigAdvencedPanel!.Object.Require<UIConfigAdvencedPanel>();
        Assert.Equal("Automatic", display.m_Language.Caption!.Text);
        // Setting the index acts like a choice by the player. The entry is found by its text, so
        // the order of languages may change.
        display.m_Language.Index = display.m_Language.Options.ToList().FindIndex(static option => option.Text == "Português");
        Assert.Equal("pt", Texts.Current.Code);
        // The open panel must translate the entries of its other lists too, not just its labels.
        Assert.Equal("Automática", display.m_graphicQuality.Options[0].Text);
        // Entry 0 is the automatic choice, so the levels are shifted by one: index 2 means level
        // 1.
        display.m_graphicQuality.Index = 2;
        Assert.Equal(1, Quality.Level);
        display.m_FPS.IsOn = true;
        Assert.NotNull(Windows.Object.GetInTree<HUDFPS>());
        Click("Back");

        Windows.ChangeTo(Windows.m_ConfigAudioPanel, saveHistory: true);
        GameLoop.StepFor(0.1);
        var sound = Windows.m_ConfigAudioPanel!.Object.Require<UIConfigAudioPanel>();
        sound.m_Music.Value = 0.5f;
        sound.m_SFX.Value = 0;
        Assert.Equal(0.5f, AudioManager.Instance!.MusicVolume, 3);
        Click("Back");
        GameLoop.StepFor(0.5);

        Restart();
        // Sets a level other than the saved one, so that the 1 expected below can come only from
        // the saved options.
        Quality.Level = Quality.Highest;
        PlaceWhatFollows();
        GameLoop.StepFor(0.1);
        Assert.Equal(("pt", 1), (Texts.Current.Code, Quality.Level));
        // The slider value becomes decibels by 40 * log10(value): 0.5 gives 40 * -0.301 = -12.04.
        // Zero has no logarithm and is held at -120.
        Assert.Equal(-12.04f, AudioManager.Instance!.MusicVolumeLog10, 2);
        Assert.Equal(-120, AudioManager.Instance.SFXVolumeLog10, 2);
        Assert.Empty(Complaints);
    }

    /// <summary>Tries every control on the panels, so that it also notices a new one that is forgotten somewhere.</summary>
    [Fact]
    public void Every_option_keeps_its_value_after_a_restart()
    {
        UiRect[] panels = [Windows.m_ConfigAdvencedPanel!, Windows.m_ConfigAudioPanel!];
        PlaceWhatFollows();
        foreach (var panel in panels)
        {
            Open(panel);
            foreach (var control in ControlsOf(panel))
                Change(control);
            Click("Back");
        }
        // Taken after both panels were closed, so that it is the final state that gets compared.
        var chosen = panels.SelectMany(ControlsOf).Select(ValueOf).ToList();
        // Guards against a search that finds nothing, as two empty lists would be equal.
        Assert.True(chosen.Count >= 5);

        Restart();
        PlaceWhatFollows();
        // The panels from before the restart still hold the changed values in their controls. New
        // ones are placed, so that the values must come from what was saved.
        var windows = Screens.Place();
        windows.StartWindowsManager();
        panels = [windows.m_ConfigAdvencedPanel!, windows.m_ConfigAudioPanel!];
        // The panels are opened before their controls are read, which gives them the chance to
        // fill in the saved values.
        foreach (var panel in panels)
        {
            windows.ChangeTo(panel, saveHistory: true);
            GameLoop.StepFor(0.1);
        }
        Assert.Equal(chosen, panels.SelectMany(ControlsOf).Select(ValueOf));

        void Open(UiRect panel)
        {
            Windows.ChangeTo(panel, saveHistory: true);
            GameLoop.StepFor(0.1);
        }

        // Inactive controls count too, since after the loop at least one of the panels is hidden
        // when it is read.
        static IEnumerable<Widget> ControlsOf(UiRect panel) =>
            panel.Object.GetAllInTree<Widget>(includeInactive: true).Where(static one => one is Toggle or Slider or Dropdown);

        // Picks a value that differs from the present one. A slider at 0.6 goes to 0.25 and one at
        // 0.5 to 0.75, so it moves by at least 0.25. A list goes to its next entry and wraps from
        // the last to the first.
        static void Change(Widget control)
        {
            if (control is Toggle toggle)
                toggle.IsOn = !toggle.IsOn;
            else if (control is Slider slider)
                slider.Value = slider.Value > 0.5f ? 0.25f : 0.75f;
            else if (control is Dropdown list)
                list.Index = (list.Index + 1) % list.Options.Count;
        }

        // The name is part of the text, so a failure tells which control lost its value. Rounding
        // forgives the small error of a conversion to decibels and back: 0.7499 counts as 0.75.
        static string ValueOf(Widget control) => $"{control.Name}: " + control switch
        {
            Toggle toggle => toggle.IsOn,
            Slider slider => MathF.Round(slider.Value, 2),
            _ => ((Dropdown)control).Index,
        };
    }

    /// <summary>
    /// No other option is touched, so the language must be saved by itself and not along with
    /// another change.
    /// </summary>
    [Fact]
    public void The_choice_of_a_language_alone_is_kept()
    {
        PlaceWhatFollows();
        Windows.ChangeTo(Windows.m_ConfigAdvencedPanel, saveHistory: true);
        GameLoop.StepFor(0.1);
        var language = Windows.m_ConfigAdvencedPanel!.Object.Require<UIConfigAdvencedPanel>().m_Language;
        language.Index = language.Options.ToList().FindIndex(static option => option.Text == "Português");
        Click("Back");
        Restart();
        Assert.Equal("pt", PlayerDataManager.Instance!.Lang);
    }

    /// <summary>
    /// The volumes of "bob" are in force when "anna" is selected again. The AudioManager must then
    /// follow the profile, although nobody sets a volume.
    /// </summary>
    [Fact]
    public void Each_player_of_a_device_hears_the_own_volumes()
    {
        PlaceWhatFollows();
        var player = PlayerDataManager.Instance!;
        foreach (var (name, decibels) in (ReadOnlySpan<(string, float)>)[("anna", -20), ("bob", -5)])
        {
            player.selectCurrentPlayer(name, "");
            player.MusicVolume = player.SfxVolume = decibels;
        }
        player.selectCurrentPlayer("anna", "");
        Assert.Equal((-20, -20), (AudioManager.Instance!.MusicVolumeLog10, AudioManager.Instance.SFXVolumeLog10));
    }

    [Fact]
    public void Opening_the_sound_options_changes_no_volume()
    {
        PlaceWhatFollows();
        // The two volumes differ from each other and swap in the second round. A panel that wrote
        // back what its sliders showed the last time, or mixed them up, would be noticed.
        var audio = AudioManager.Instance!;
        // Another player's profile may change the volumes while the panel is closed.
        foreach (var (music, effects) in (ReadOnlySpan<(float, float)>)[(1, 0.5f), (0.5f, 1)])
        {
            audio.MusicVolume = music;
            audio.SFXVolume = effects;
            Windows.ChangeTo(Windows.m_ConfigAudioPanel, saveHistory: true);
            GameLoop.StepFor(0.1);
            Assert.Equal(music, audio.MusicVolume, 3);
            Assert.Equal(effects, audio.SFXVolume, 3);
            Click("Back");
        }
    }

    /// <summary>
    /// The second round matters: both panels were already built and shown in English and must now
    /// appear in Portuguese.
    /// </summary>
    [Fact]
    public void Panels_that_were_shown_before_change_their_language_too()
    {
        foreach (var (language, rank, room) in (ReadOnlySpan<(string, string, string)>)
            [("en", "Recruit", "Room"), ("pt", "Recruta", "Sala")])
        {
            Texts.Choose(Texts.Find(language)!);
            Show(Windows.m_PerfilPanel!);
            Assert.Equal(rank, Windows.m_PerfilPanel!.Object.GetInTree<UIPatentLevelDashboardItem>()!.levelName.Text);
            Show(Windows.m_PlayNetworkNewRoomPanel!);
            Assert.Equal(room, Windows.m_PlayNetworkNewRoomPanel!.Object.Require<UIPlayNetworkNewRoom>().m_in_room.Text);
        }

        void Show(UiRect panel)
        {
            Windows.ChangeTo(panel, saveHistory: true);
            GameLoop.StepFor(0.1);
        }
    }

    /// <summary>
    /// There is no click on "Back" here. Run meets the request to quit, and the value of the panel
    /// that is still open must be saved on the way out. A slider at 0.5 is stored in the profile as
    /// -12.04 decibels.
    /// </summary>
    [Fact]
    public void A_player_who_closes_the_window_keeps_the_changes_on_the_open_panel()
    {
        PlaceWhatFollows();
        Windows.ChangeTo(Windows.m_ConfigAudioPanel, saveHistory: true);
        GameLoop.StepFor(0.1);
        Windows.m_ConfigAudioPanel!.Object.Require<UIConfigAudioPanel>().m_Music.Value = 0.5f;
        GameLoop.Quit("the window was closed");
        GameLoop.Run();
        Restart();
        Assert.Equal(-12.04f, PlayerDataManager.Instance!.MusicVolume, 2);
    }

    /// <summary>
    /// Puts the services that react to options on one object. A test calls it before it changes
    /// options, and again after Restart if it reads the services.
    /// </summary>
    private static void PlaceWhatFollows()
    {
        var services = new SceneObject("Followers");
        services.Add<AudioSource>();
        services.Add<AudioManager>();
        services.Add<AutoSelectLanguage>();
        services.Add<PerformaceManager>();
    }
}
