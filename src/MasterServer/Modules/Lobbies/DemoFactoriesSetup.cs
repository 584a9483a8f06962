/*
 * Looks up the scene's LobbiesModule on the first frame and gives it four factories, each pairing
 * a name with the DemoLobbyFactories method that builds such a lobby. Without a module in the
 * scene, nothing is registered.
 */
namespace Ironvale.MasterServer.Modules.Lobbies;

/// <summary>Adds the factories of the standard kinds of lobby to the scene's lobbies module.</summary>
public sealed class DemoFactoriesSetup : Component
{
    protected override void OnFirstFrame()
    {
        if (Scenes.FindFirst<LobbiesModule>() is not { } module)
            return;
        module.AddFactory(new LobbyFactoryAnonymous("1 vs 1", module, DemoLobbyFactories.OneVsOne));
        module.AddFactory(new LobbyFactoryAnonymous("Deathmatch", module, DemoLobbyFactories.Deathmatch));
        module.AddFactory(new LobbyFactoryAnonymous("2 vs 2 vs 4", module, DemoLobbyFactories.TwoVsTwoVsFour));
        module.AddFactory(new LobbyFactoryAnonymous("3 vs 3 auto", module, DemoLobbyFactories.ThreeVsThreeQueue));
    }
}
