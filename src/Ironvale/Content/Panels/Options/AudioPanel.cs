/*
 * Builds the window for the two volumes: a titled frame, one card in it and a slider per volume.
 * The windows manager must already hold the audio panel. Fill hands the finished sliders to the
 * behaviour on the panel's object.
 */
using Ironvale.Content.Panels.Parts;
using Ironvale.Engine.UI;
using Ironvale.UI.Framework;
using Ironvale.UI.Options;

namespace Ironvale.Content.Panels.Options;

/// <summary>The volumes of music and effects. The behaviour is in <see cref="UIConfigAudioPanel"/>.</summary>
internal static class AudioPanel
{
    public static void Fill(WindowsManager windows)
    {
        var panel = windows.m_ConfigAudioPanel!;
        var frame = new MenuFrame(panel, Phrase.Of("OptionsPanel.bb_audio"), Icons.Volume);
        var card = frame.AddOptionCard();
        var music = AddVolume(card, "Music", Icons.Music, "AudioOptions.tx_music");
        var effects = AddVolume(card, "Effects", Icons.Explosion, "AudioOptions.tx_effects");
        panel.Object.Add(new UIConfigAudioPanel { m_Music = music, m_SFX = effects });
        panel.FocusesFirst(music);
    }

    private static Slider AddVolume(ColumnLayout card, string name, string icon, string text)
    {
        // The prefix is joined to the row's name, so "Music" gives a slider object called
        // "VolumeMusic".
        var slider = card.AddOption(name, icon, text).AddSlider("Volume" + name);
        slider.Rect.AtLeast(120, 44).Growing();
        return slider;
    }
}
