/*
 * Checks what boxes, shields and equipment do for a tank that touches them. The constructor starts
 * a server with a local client and puts a damaged rover at the origin. Place spawns an item
 * without giving a position, so that it meets the rover in the next steps, and the tests then read
 * the item's state and the rover's.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Items;
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Tests.Combat.Items;

public class PickupTests : BattleTest
{
    private readonly SceneObject rover;

    public PickupTests()
    {
        Arsenal.Place();
        Serve(withClient: true);
        rover = Rover.Place(Vector3.Zero);
        // Low health leaves room for a repair: a box that mends 40 brings it to 70.
        rover.Require<HealthCustom>().currentHealth = 30;
    }

    [Theory]
    [InlineData(40, 5, 70, 5)]
    [InlineData(40, -1, 70, 1)]
    [InlineData(0, 5, 30, 5)]
    public void An_ammunition_box_refills_weapons_and_repairs_the_tank(float mends, short maxAmmo, float health, short ammo)
    {
        var gun = rover.Add(new Shooting { maxCountAmmo = maxAmmo });
        // The gun starts with one round. A maximum of 5 fills it to 5, while -1 leaves the one
        // round as it is.
        gun.Networkm_CurrentCountAmmo = 1;
        var box = Place(PickupTemplates.Ammunition, item => item.Require<PeakupAmmoBox>().m_HealthRestore = mends);
        GameLoop.StepFor(0.1);
        Assert.Equal(
            (true, health, ammo), (box.hasUsed, rover.Require<HealthCustom>().currentHealth, gun.Networkm_CurrentCountAmmo));
    }

    [Fact]
    public void A_box_that_has_nothing_to_give_waits_for_the_next_tank()
    {
        // This rover has no Shooting added, so with no repair either the box stays unused and
        // visible.
        var box = Place(PickupTemplates.Ammunition, static item => item.Require<PeakupAmmoBox>().m_HealthRestore = 0);
        GameLoop.StepFor(0.5);
        Assert.Equal((false, true), (box.hasUsed, box.render!.Object.Active));
    }

    [Fact]
    public void A_used_item_is_hidden_at_once_but_goes_only_when_its_sound_has_ended()
    {
        var item = Place(PickupTemplates.Shield);
        GameLoop.StepFor(0.1);
        // Although hidden, the item must stay taken from the pool, since its sound still plays.
        Assert.Equal((false, true, true), (item.render!.Object.Active, item.m_Audio!.IsPlaying, Pool.IsTaken(item.Object)));
        GameLoop.StepFor(item.m_Clip!.Length);
        Assert.False(item.IsAlive());
    }

    [Fact]
    public void Equipment_that_a_tank_picks_up_goes_into_action_for_its_player()
    {
        Sentry.PlaceLibrary();
        Place(PickupTemplates.Artefact, static item => item.Require<PeakupArtefact>().artefactType = Sentry.Kind);
        GameLoop.StepFor(0.1);
        var sentry = Scenes.FindFirst<Sentry>()!;
        Assert.Equal(
            (rover, Sentry.Kind, true),
            (sentry.owner, sentry.Object.Require<artefactUnit>().artefactType, sentry.Object.Require<NetObject>().IsServer));
    }

    private UsingItemBase Place(Template template, Action<SceneObject>? prepare = null)
    {
        // The preparation goes to the pool, so its values are set before the item is spawned.
        var item = Pool.Take(template, prepare: prepare);
        NetServer.Spawn(item);
        return item.Require<UsingItemBase>();
    }
}
