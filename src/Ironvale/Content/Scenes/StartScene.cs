/*
 * Sets up the client in one pass: services on a shared object, then sounds, touch controls and
 * screens, and last the component that loads the lobby and shows its windows. Build is an
 * iterator, so the code after a yield runs only when the caller asks for the next step.
 * GameServerScene sets up a smaller group of the same services, so a change to a shared one may be
 * needed there too.
 */
using Ironvale.Combat.Control;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Catalogue;
using Ironvale.Content.Maps;
using Ironvale.Content.Music;
using Ironvale.Content.Panels;
using Ironvale.Content.Rules;
using Ironvale.Content.Soldiers;
using Ironvale.Content.Sounds;
using Ironvale.Content.Weapons;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Services;
using Ironvale.Infantry;
using Ironvale.Match;
using Ironvale.Online;
using Ironvale.Online.Discovery;
using Ironvale.Online.GamesRooms;
using Ironvale.Online.Names;
using Ironvale.Players;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.UI.Menus;

namespace Ironvale.Content.Scenes;

/// <summary>
/// The first scene of the client. It creates everything that stays while the program runs, then opens the menus.
/// </summary>
public sealed class StartScene : Scene
{
    protected override IEnumerable<float> Build()
    {
        // Each service may use the ones before it when it is created, so the order matters.
        var services = new SceneObject("Services");
        services.Add<LogExceptionHandle>();
        services.Add<TimeEventManager>();
        services.Add<HandleRemoteConfig>();
        Economy.Read();
        // The catalogue is kept because the daily rewards below are read from it, so it must be
        // placed before the game settings.
        var catalogue = GameCatalogue.Place(services);
        services.Add(new InventoryManager { m_DefaultInventory = WeaponEntry.ReadAll() });
        services.Add(new SoldierLibrary { m_List = SoldierEntry.ReadAll() });
        services.Add<PlayerDataManager>();
        services.Add<AutoSelectLanguage>();
        // Unlike the settings of a game server, these also hold the single-player maps, bonuses
        // and daily rewards.
        services.Add(new GameSettings
        {
            multiPlayerMapList = MapEntry.Read("Maps/multiplayer.json"),
            singlePlayerMapList = MapEntry.Read("Maps/singleplayer.json"),
            modeList = ModeEntry.ReadAll(),
            bonusList = Bonuses.All,
            dailyRewards = BoxTables.Read(catalogue),
        });
        services.Add<MyInputManager>();
        // The lobby manager receives a template for the servers of a self-hosted game, not an
        // object that is already in the scene.
        services.Add(new LobbyManager { m_SelfHostObject = SelfHost.Template });
        services.Add<KVONetworkDiscovery>();
        services.Add<KvConnectionToMaster>();
        services.Add<KvGenerateUserSvm>();
        services.Add<OwnName>();
        services.Add<CheckVersion>();
        services.Add<InviteCheck>();
        services.Add<KvInit>();
        services.Add(new SocialManager { m_AudioLogin = InterfaceSounds.Achievement, m_AudioLogout = InterfaceSounds.Back });
        AddAdvertisements(services);
        services.Add<RSSManager>();
        // No limit is given here, so the component's own default applies, while a game server sets
        // 30.
        services.Add<KvFixedFPS>();
        PlaceSounds();
        yield return 0.5f;
        TouchControls.Place();
        Screens.Place();
        // These hooks are static and are set before the next scene is requested, so they are in
        // place when the menus open.
        GamesService.SignInScreen = UISignIn.Ask;
        GamesService.RoomsOfMaster = static master => new MeetingRooms(master);
        var next = new SceneObject("Next").Add<InitNextScene>();
        next.m_NextScene = LobbyManager.lobbyScene;
        // The windows wait for the event of the same component that loads the lobby, so they don't
        // appear before the scene behind them.
        next.m_OnSceneLoaded.Add(next.ShowWindows);
        yield return 1;
    }

    /// <summary>Adds advertisements, such as videos for rewards. Without an advertising network there are none.</summary>
    private static void AddAdvertisements(SceneObject services)
    {
        // The networks are installed before the advertisement components are added. Those
        // components are added even without the option, so code that looks for them finds them.
        if (StartOptions.Has("-ads"))
        {
            AdNetwork.Installed.Add(new PlacardNetwork(AdMobRewarded.k_name));
            AdNetwork.Installed.Add(new PlacardNetwork(AdMobInterstitialGUI.k_network, seconds: 0));
        }
        services.Add<AdMobRewarded>();
        services.Add<AdsArdentRewarded>();
        services.Add<AdMobInterstitialGUI>();
        services.Add<AdManager>();
        services.Add<AdMobGUI>();
    }

    /// <summary>
    /// Music and effects have separate sources so that each has its own mixer group, and only
    /// effects go on during a pause. Neither is positional, so the distance to the listener doesn't
    /// matter. The manager comes last because it needs the effects source.
    /// </summary>
    private static void PlaceSounds()
    {
        var music = new SceneObject("Audio");
        music.Add(new AudioSource { Group = GameMixer.Music, IsPositional = false });
        var effects = new SceneObject("Effects", music).Add<AudioSource>();
        effects.Group = GameMixer.Effects;
        effects.IsPositional = false;
        effects.PlaysInPause = true;
        music.Add(new AudioManager
        {
            m_UIEfectsSource = effects,
            // The music starts at once. A delay would count down only while frames are shown, so on a slow machine, a match would
            // begin in silence.
            m_startDelay = 0,
            m_menuMusic = MenuMusic.Theme,
            m_LevelMusic = BattleMusic.March,
            m_BaySound = GarageSounds.Bought,
        });
    }
}
