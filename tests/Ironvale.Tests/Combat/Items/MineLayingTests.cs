/*
 * Lays each kind of mine with the real tank and the game's own catalogues of equipment and
 * weapons, on a server with a local client. The test builds the libraries and the ground, makes
 * the tank the local player's, launches the mine through SecondaryWeapon and drives off. The mine
 * has to sleep while the tank stands still and be armed, but not exploded, once the tank has left.
 */
using Ironvale.Combat.Items;
using Ironvale.Combat.Mines;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Catalogue;
using Ironvale.Content.Models;
using Ironvale.Content.Vehicles;
using Ironvale.Content.Weapons;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Profile.Catalogue;
using Ironvale.UI.Hud;

namespace Ironvale.Tests.Combat.Items;

/// <summary>Mines that the game's real tank lays, not a simple vehicle made for tests.</summary>
public class MineLayingTests : BattleTest
{
    [Theory]
    [InlineData(ArtefactType.TankMine)]
    [InlineData(ArtefactType.MineMagnetic)]
    [InlineData(ArtefactType.MineSeek)]
    [InlineData(ArtefactType.MineProximity)]
    public void A_tank_leaves_an_armed_mine_behind(ArtefactType kind)
    {
        new SceneObject("artefacts").Add(new ArtefactLibrary { m_artefactDefinitions = ArtefactEntry.ReadAll() });
        new SceneObject("inventory").Add(new InventoryManager { m_DefaultInventory = WeaponEntry.ReadAll() });
        // The box is one metre high and its middle lies at -0.5, so the ground's surface is at y =
        // 0.
        new SceneObject("ground") { Layer = GameLayers.Ground, Position = new(0, -0.5f, 0) }.Add(new BoxCollider
        {
            Size = new(200, 1, 200),
        });
        Serve(withClient: true);
        var tank = BattleTank.Template.Place(prepare: static one => one.Require<LandVehicle>().m_PrefabRender = Badger.Model);
        NetServer.SetPlayer(NetServer.LocalConnection!, 0, tank);
        var vehicle = tank.Require<LandVehicle>();
        vehicle.Enable();
        GameLoop.StepFor(0.5);

        var weapons = tank.Require<SecondaryWeapon>();
        weapons.AddSecondaryWeapon(new TankTypeDefinition(), [ArtefactLibrary.Instance!.GetDataForId(kind)]);
        Assert.True(weapons.Laucher());
        GameLoop.StepFor(0.5);
        var mine = Scenes.FindFirst<MineActivation>()!;
        Assert.False(mine.mineActivation);
        // Full input for 0.6 seconds has to be enough to take the tank out of the mine's zone.
        vehicle.m_MovementInputValue = 1;
        GameLoop.StepFor(0.6);
        Assert.Equal((true, false), (mine.mineActivation, mine.m_Explosion.exploded));

        // A ring shows the player's own mine, and the mine of somebody else has the colour of enemies.
        var mark = mine.Object.GetInTree<MineMark>()!;
        Assert.True(mark.m_Line.Enabled);
        // Only the owner changes here, so the step below shows that the mark follows the owner
        // even after the mine was laid.
        mine.m_Explosion.owner = new SceneObject("enemy");
        GameLoop.StepFor(0.1);
        Assert.Equal((false, SideMark.Enemy), (mark.m_Line.Enabled, mine.Object.Require<ModelOutline>().Colour));
    }
}
