/*
 * Runs two behaviour trees and checks what they bring about in the scene. The first test feeds the
 * game's battle director through its variables, then moves a tank to see when soldiers come. The
 * second reads a small tree from JSON, lets it walk through two objective areas, and follows its
 * progress by which area is active. In both, the variables and areas must be in place before
 * Start, and StepFor then gives the tree time to act.
 */
using Ironvale.Content.Soldiers;
using Ironvale.Content.Trees;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Physics;
using Ironvale.Infantry;
using Ironvale.Match.Objectives;

namespace Ironvale.Tests.Infantry;

/// <summary>The behaviour trees that replace a scene's fallen soldiers and lead through the stages of a level.</summary>
public class DirectorTests : InfantryTest
{
    [Fact]
    public void Fallen_soldiers_are_replaced_but_never_within_sight_of_a_tank()
    {
        var tree = new SceneObject("director").Add(new BehaviourTree { Asset = GameTrees.BattleDirector });
        var post = new SceneObject("post") { Position = new Vector3(20, 0, 0) };
        var tank = new SceneObject("tank") { Layer = GameLayers.Players, Position = new Vector3(28, 0, 0) };
        tank.Add(new BoxCollider { Size = new Vector3(3, 2, 5) });
        tree.Set("PrefabSoldier", Infantryman.Template);
        tree.Set("SoldierTeamB", SoldierType.Terrorist);
        tree.Set("MaxTeamB", 3);
        tree.Set("SpawTeamB", new List<SceneObject> { post });
        tree.Start();
        // The tank is 8 metres from the only post (28 - 20), so forty seconds pass without a
        // replacement.
        GameLoop.StepFor(40);
        Assert.Empty(Alive());

        tank.Position = new Vector3(40, 0, 0);
        // At 40 the tank is 20 metres from the post, and the team fills up to MaxTeamB.
        GameLoop.StepFor(60);
        Assert.Equal(3, Alive().Count);
        Assert.All(Alive(), static one => Assert.Equal(SoldierType.Terrorist, one.GetSoldierType));
        Alive()[0].health.InternalSelfDestory();
        GameLoop.StepFor(70);
        Assert.Equal(3, Alive().Count);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_level_goes_from_stage_to_stage_as_their_objectives_are_achieved()
    {
        var areas = Enumerable.Range(0, 2).Select(static _ =>
        {
            // The areas start inactive, so one that is active later was switched on by the tree.
            var area = new SceneObject("stage", active: false);
            return area.Add(new ObjetiveArea { objectives = [area.Add<Errand>()] });
        }).ToList();
        var tree = new SceneObject("level").Add(new BehaviourTree
        {
            Asset = TreeAsset.Read("level", """
                {
                  "variables": { "ObjectiveAreaList": "SharedObjetiveAreaList", "currentObjectiveArea": "int" },
                  "run": { "Sequence": [
                    { "TaskObjetiveArea": { "CurrentObjective": "$currentObjectiveArea", "ObjectiveList": "$ObjectiveAreaList" } },
                    { "DisableObjetiveArea": { "CurrentObjective": "$currentObjectiveArea", "ObjectiveList": "$ObjectiveAreaList" } },
                    { "Set": { "variable": "$currentObjectiveArea", "to": 1 } },
                    { "TaskObjetiveArea": { "CurrentObjective": "$currentObjectiveArea", "ObjectiveList": "$ObjectiveAreaList" } }
                  ] }
                }
                """),
        });
        // The tree gets its list of areas only through this component, so this has to come before
        // Start.
        new SceneObject("assignment")
            .Add(new AssingObjetiveArea { m_BehaviorTree = tree, objetiveAreas = areas })
            .ResetBehaviorTreeGM();
        tree.Start();
        GameLoop.StepFor(1);
        Assert.Equal([true, false], areas.Select(static area => area.Object.Active));
        ((Errand)areas[0].objectives[0]).Achieve();
        GameLoop.StepFor(0.1);
        Assert.Equal([false, true], areas.Select(static area => area.Object.Active));
        // The second stage ends without being achieved: switching its objective off is enough for
        // the task to finish.
        areas[1].objectives[0].Enabled = false;
        GameLoop.StepFor(0.1);
        Assert.Equal(TreeStatus.Inactive, tree.Status);
    }

    private static List<Soldier> Alive() =>
        [.. Soldier.s_Soldiers.Where(static one => one.Object.ActiveInTree && !one.health.IsDeath())];

    private sealed class Errand : Objective
    {
        public override string objectiveDescription => "";

        public void Achieve() => TrySetNewlyUnlocked();
    }
}
