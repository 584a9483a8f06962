/*
 * Checks how the AudioManager sets volumes, picks the music, fades it and chooses which listener
 * hears. The constructor builds the settings object and a speaker with an audio source and the
 * manager, then steps once so that they can start. Tests change scenes, maps or vehicles and
 * compare the clip by reference and the volume after fixed times. The mixer groups are static, so
 * their levels are shared with whatever else uses them.
 */
using Ironvale.Combat.Control;
using Ironvale.Content.Panels;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Audio.Synthesis;
using Ironvale.Match;

namespace Ironvale.Tests.Audio;

public class AudioManagerTests : GameTest
{
    private static readonly AudioClip MenuMusic = Clip("menu");
    private static readonly AudioClip LevelMusic = Clip("level");
    private static readonly AudioClip DesertMusic = Clip("desert");
    private static readonly AudioClip BossMusic = Clip("boss");
    private readonly AudioManager audio;
    private readonly GameSettings settings;

    public AudioManagerTests()
    {
        settings = new SceneObject("settings").Add<GameSettings>();
        var speaker = new SceneObject("audio");
        // This volume of 0.8 is the level that the music reaches at the end of a fade.
        speaker.Add(new AudioSource { Volume = 0.8f });
        audio = speaker.Add(new AudioManager { m_menuMusic = MenuMusic, m_LevelMusic = LevelMusic });
        GameLoop.Step();
    }

    /// <summary>
    /// The decibels are 40 times the decimal logarithm of the slider, so 0.5 gives -12.04. Zero has
    /// no logarithm and is saved as -120, which reads back as 0.001.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 1)]
    [InlineData(0.5f, -12.04f, 0.5f)]
    [InlineData(0, -120, 0.001f)]
    public void Sliders_are_saved_in_decibels(float slider, float decibels, float readBack)
    {
        audio.MusicVolume = slider;
        Assert.Equal(decibels, GameMixer.Music.Decibels, 2);
        Assert.Equal(readBack, audio.MusicVolume, 5);
        Assert.Equal(0, GameMixer.Effects.Decibels);
    }

    [Fact]
    public void Music_follows_the_scene_and_the_map_and_fades_in()
    {
        Scenes.Register("LobbyScene", () => new Empty());
        Scenes.Register("S_DESERT", () => new Empty());
        var music = audio.MusicSource!;
        GameLoop.StepFor(3);
        var played = music.Time;
        Load("LobbyScene");
        Assert.True(music.Time > played); // the same track went on

        Load("S_DESERT");
        Assert.Same(MenuMusic, music.Clip); // no map was chosen
        settings.map = new SceneItemDetail { levelMusic = DesertMusic, bosMusic = BossMusic };
        Assert.Same(MenuMusic, music.Clip); // outside a match the choice of a map doesn't change the music
        Load("S_DESERT");
        Assert.Same(DesertMusic, music.Clip);
        // Load has already stepped 0.05 seconds, so the music is still silent 0.2 seconds after
        // the change, partly faded in at 0.7 and at full volume by 3.2.
        GameLoop.StepFor(0.15);
        Assert.Equal(0, music.Volume);
        GameLoop.StepFor(0.5);
        Assert.InRange(music.Volume, 0.1f, 0.7f);
        GameLoop.StepFor(2.5);
        Assert.Equal(0.8f, music.Volume);

        var boss = new SceneObject("boss");
        boss.Add<PlayBosMusic>();
        // The boss's music starts at once and from silence. It lasts as long as its object is
        // active, and the map's music comes back in between.
        Assert.Equal((BossMusic, 0), (music.Clip, music.Volume));
        boss.Active = false;
        Assert.Same(DesertMusic, music.Clip);
        boss.Active = true;
        Assert.Same(BossMusic, music.Clip);
        Screens.Place().inGameScene = true;
        // This map has no music of its own, so the manager's level music takes over. During a
        // match the change of map counts at once, unlike above.
        settings.map = new SceneItemDetail();
        Assert.Same(LevelMusic, music.Clip);
        Load("LobbyScene");
        Assert.Same(MenuMusic, music.Clip);
    }

    [Fact]
    public void The_music_of_a_match_stops_between_rounds_and_comes_back_as_loud_as_it_was()
    {
        GameMixer.InGameSounds.Decibels = -6;
        audio.ResumeInGameSounds();
        audio.StopInGameSounds();
        GameLoop.StepFor(1);
        Assert.InRange(GameMixer.InGameSounds.Decibels, -79, -30);
        // The second stop comes in the middle of the fade. It must not take the half-faded level
        // for the one to return to, or resuming would miss -6.
        audio.StopInGameSounds();
        GameLoop.StepFor(2);
        Assert.Equal(-80, GameMixer.InGameSounds.Decibels);
        audio.ResumeInGameSounds();
        Assert.Equal(-6, GameMixer.InGameSounds.Decibels);

        // The next round may start before the fade has ended.
        audio.StopInGameSounds();
        GameLoop.StepFor(1);
        audio.ResumeInGameSounds();
        // A fade that was still going after the resume would pull the level down again within
        // these two seconds.
        GameLoop.StepFor(2);
        Assert.Equal(-6, GameMixer.InGameSounds.Decibels);
    }

    /// <summary>
    /// With exactly one active vehicle known to the manager, that vehicle's listener is on and the
    /// one in the scene is off. With none or with two, the scene's listener takes over.
    /// </summary>
    [Fact]
    public void A_lone_player_hears_from_the_place_of_the_vehicle()
    {
        var scene = new SceneObject("ground").Add<AudioListener>();
        scene.Object.Add<ConfigAudioListen>();
        GameLoop.Step();
        var anna = AddTank("anna");
        var bert = AddTank("bert");
        Assert.Equal((false, true), (scene.Enabled, anna.Enabled)); // the audio manager doesn't know bert's vehicle yet

        audio.AddPlayerListener(bert.Object);
        Assert.Equal((true, false, false), (scene.Enabled, anna.Enabled, bert.Enabled));
        anna.Object.Active = false;
        audio.ConfigureAudioListener();
        Assert.Equal((false, true), (scene.Enabled, bert.Enabled));
        audio.RemovePlayerListener(bert.Object);
        Assert.True(scene.Enabled);
        audio.AddPlayerListener(bert.Object);
        Assert.False(scene.Enabled);
        // The vehicle is destroyed without being removed from the manager, which has to leave it
        // out by itself.
        bert.Object.Destroy();
        audio.ConfigureAudioListener();
        Assert.True(scene.Enabled);

        AudioListener AddTank(string name)
        {
            var listener = new SceneObject(name).Add<AudioListener>();
            listener.Object.Add(new PlayMove { audioListener = listener });
            if (name == "anna")
                audio.AddPlayerListener(listener.Object);
            return listener;
        }
    }

    /// <summary>
    /// The clip has 44,100 samples a second: 22,050 samples last 0.5 seconds, and 0.25 seconds are
    /// 11,025 samples.
    /// </summary>
    [Fact]
    public void A_place_in_a_clip_is_a_time_or_a_sample()
    {
        var source = audio.MusicSource!;
        Assert.Equal((0.5, 11025), (source.ConvertSamplesToTime(22050), source.ConvertTimeToSamples(0.25)));
        source.Clip = null;
        Assert.Equal(
            "Audio clip is null.", Assert.Throws<InvalidOperationException>(() => source.ConvertSamplesToTime(1)).Message);
    }

    private static AudioClip Clip(string name) => new(name, 60, () => Wave.Silence(60));

    /// <summary>
    /// The short step lets the scene change take effect, and it counts towards the fade times that
    /// a test measures afterwards.
    /// </summary>
    private static void Load(string scene)
    {
        Scenes.Load(scene);
        GameLoop.StepFor(0.05);
    }

    private sealed class Empty : Scene
    {
        protected override IEnumerable<float> Build() => [1];
    }
}
