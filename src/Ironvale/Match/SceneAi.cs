using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Navigation;
using Ironvale.Profile;

namespace Ironvale.Match;

/// <summary>Pauses the behaviour trees of a match until the tanks may move, and again after each round.</summary>
internal sealed class SceneAi(GameManager match)
{
    private readonly List<BehaviourTree> m_paused = [];
    private readonly List<NavigationAgent> m_halted = [];

    /// <summary>Resumes the paused trees.</summary>
    public void EnableAiBehaviors()
    {
        foreach (var tree in m_paused)
        {
            if (tree.IsAlive())
                tree.Resume();
        }
        m_paused.Clear();
        foreach (var agent in m_halted)
            agent.Alive()?.IsStopped = false;
        m_halted.Clear();
    }

    /// <summary>Stops the trees of the map and of players' and bots' tanks, and pauses all others until the next round.</summary>
    public void DisableAiBehaviors()
    {
        foreach (var tank in GameManager.s_Tanks)
            tank.behaviorTree?.Stop();
        match.m_AIBehaviorTree?.Stop();
        for (var i = TreeManager.Trees.Count - 1; i >= 0; i--)
        {
            var tree = TreeManager.Trees[i];
            if (tree.Status != TreeStatus.Running)
                continue;
            m_paused.Add(tree);
            tree.Pause();
            // A unit whose tree is paused would still go on to its destination, so its agent is stopped too.
            if (tree.Object.Get<NavigationAgent>() is not { IsStopped: false } agent)
                continue;
            m_halted.Add(agent);
            agent.IsStopped = true;
        }
    }

    /// <summary>
    /// Starts the map's own tree from its beginning. It directs the soldiers of a battle or the stages of a campaign level.
    /// </summary>
    public void ResetAI()
    {
        if (match.m_AIBehaviorTree is not { } tree)
            return;
        tree.Stop();
        var scene = Scenes.ActiveName;
        Give(tree, "MaxTeamA", KvRemoteSettings.GetSceneSoldierMaxTeamA(scene, match.maxTeamA));
        Give(tree, "MaxTeamB", KvRemoteSettings.GetSceneSoldierMaxTeamB(scene, match.maxTeamB));
        Give(tree, "PrefabTransportTeamA", match.m_PrefabHeliTransport);
        Give(tree, "PrefabTransportTeamB", match.m_PrefabVehicleTransport);
        Give(tree, "PrefabSoldier", match.m_PrefabSoldier);
        Give(tree, "TeamABase", match.m_TeamABase);
        Give(tree, "TeamBBase", match.m_TeamBBase);
        Give(tree, "SoldierTeamA", match.m_SoldierTypeTeamA);
        Give(tree, "SoldierTeamB", match.m_SoldierTypeTeamB);
        if (match.m_TeamASpawPoints is { } placesA)
            Give(tree, "SpawTeamA", AllBelow(placesA));
        if (match.m_TeamBSpawPoints is { } placesB)
            Give(tree, "SpawTeamB", AllBelow(placesB));
        tree.Start();
    }

    private static void Give<T>(BehaviourTree tree, string variable, T value)
    {
        if (tree.Declares(variable))
            tree.Set(variable, value);
    }

    private static List<SceneObject> AllBelow(SceneObject parent) =>
        [.. parent.Children.SelectMany(static child => AllBelow(child).Prepend(child))];
}
