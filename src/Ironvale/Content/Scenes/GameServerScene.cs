using Ironvale.Combat.Weapons;
using Ironvale.Content.Catalogue;
using Ironvale.Content.Maps;
using Ironvale.Content.Rules;
using Ironvale.Content.Soldiers;
using Ironvale.Content.Weapons;
using Ironvale.Infantry;
using Ironvale.Match;
using Ironvale.Online;
using Ironvale.Online.Rooms;
using Ironvale.Profile;

namespace Ironvale.Content.Scenes;

/// <summary>
/// The first scene of a game server, which hosts one match. A game server has no player, so it needs no menus and no profile.
/// </summary>
public sealed class GameServerScene : Scene
{
    /// <summary>
    /// The number of frames in a second. A server shows no picture, so it runs fewer frames than a client to save processor time.
    /// The number of physics steps in a second is the same as on a client.
    /// </summary>
    public const int FramesPerSecond = 30;

    protected override IEnumerable<float> Build()
    {
        var services = new SceneObject("Services");
        services.Add(new KvFixedFPS { m_MaxFPS = FramesPerSecond });
        services.Add<TimeEventManager>();
        services.Add<HandleRemoteConfig>();
        GameCatalogue.Place(services);
        services.Add(new InventoryManager { m_DefaultInventory = WeaponEntry.ReadAll() });
        services.Add(new SoldierLibrary { m_List = SoldierEntry.ReadAll() });
        services.Add(new GameSettings
        {
            multiPlayerMapList = MapEntry.Read("Maps/multiplayer.json"),
            modeList = ModeEntry.ReadAll(),
        });
        services.Add<KvConnectionToMaster>();
        new SceneObject("Master").Add<EndsWithMaster>();
        new SceneObject("Next").Add<KvQuickGameServerScene>();
        yield return 1;
    }
}
