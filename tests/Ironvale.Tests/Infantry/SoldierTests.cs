/*
 * Runs soldiers through walking, shooting, being knocked down, dying and reuse from the pool, and
 * checks the state they end up in. Place creates a soldier, and most tests then let a fraction of
 * a second pass before they give orders. Orders go straight to the soldier, its autoFire, health
 * or ragdollManager, and GameLoop carries them out. Two outcomes return throughout: the behaviour
 * tree must run again after an interruption, and nothing may be left over from a fall or an
 * earlier life.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Soldiers;
using Ironvale.Content.Trees;
using Ironvale.Engine.Animation;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;
using Ironvale.Infantry;
using Ironvale.Net;

namespace Ironvale.Tests.Infantry;

public class SoldierTests : InfantryTest
{
    [Fact]
    public void Each_kind_of_soldier_has_its_own_strength_and_coins()
    {
        // Military comes a second time after RiotCop, so values that stay behind from another kind
        // would show if an object is used again.
        foreach (var kind in (SoldierType[])[SoldierType.Military, SoldierType.RiotCop, SoldierType.Military])
        {
            var soldier = Place(kind: kind);
            var (health, coins, expected) =
                (soldier.Object.Require<HealthCustom>(), soldier.Object.Require<CoinsOnDead>(), soldier.soldierDefinition);
            Assert.Equal(
                (expected.armor, expected.health, expected.ConsOnDeadMin, expected.ConsOnDeadMax),
                (health.armor, health.currentHealth, coins.minCoins, coins.maxCoins));
            Util.RemoveNetworkInstance(soldier.Object);
        }
    }

    [Fact]
    public void A_soldier_walks_to_a_given_place_and_looks_there()
    {
        var soldier = Place();
        GameLoop.StepFor(0.2);
        // With pUsingTree false the order comes from outside the behaviour tree, which is paused
        // on the way. The Running status checked at the end shows that arriving hands control back
        // to it.
        soldier.Go(new Vector3(10, 0, 0), pUsingTree: false);
        GameLoop.StepFor(1);
        Assert.InRange(soldier.currentSpeed.Length(), 2, 5);
        GameLoop.StepFor(4);
        Assert.Equal(10, soldier.Position.X, 0.5f);
        Assert.True(soldier.Object.Forward.X > 0.9f);
        Assert.Equal(TreeStatus.Running, soldier.behaviorTree.Status);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_soldier_on_too_long_a_way_follows_his_behaviour_tree_again_after_a_quarter_of_a_minute()
    {
        var soldier = Place(new Vector3(-48, 0, 0));
        GameLoop.StepFor(0.2);
        // The way is 96 long. At 5 a second, the highest speed that the test above accepts, it
        // takes over 19 seconds, so the soldier can't have arrived when the tree resumes between
        // 14 and 16 seconds after the order.
        soldier.Go(new Vector3(48, 0, 0), pUsingTree: false);
        GameLoop.StepFor(14);
        Assert.Equal(TreeStatus.Paused, soldier.behaviorTree.Status);
        GameLoop.StepFor(2);
        Assert.Equal(TreeStatus.Running, soldier.behaviorTree.Status);
    }

    [Fact]
    public void A_soldier_from_the_pool_walks_although_his_body_lay_on_the_ground_before()
    {
        var fallen = PlaceRow();
        foreach (var soldier in fallen)
            soldier.health.TakeDamage(1e6f, null, Weapon.TankShell);
        // The dead must have left the scene before the second row is placed, as only then can
        // their objects serve again.
        GameLoop.StepFor(6);
        Assert.DoesNotContain(fallen, static soldier => soldier.Object.ActiveInTree);
        var row = PlaceRow();
        foreach (var soldier in row)
            soldier.Go(soldier.Position + new Vector3(0, 0, 8), pUsingTree: false);
        GameLoop.StepFor(4);
        Assert.All(row, static soldier => Assert.Equal(8, soldier.Position.Z, 0.5f));
        Assert.Empty(Complaints);

        // Places eight soldiers 3 apart along X and lets 0.2 seconds pass, so both rows start
        // under the same conditions. All begin at Z 0, which is why the walk must end at Z 8.
        static Soldier[] PlaceRow()
        {
            Soldier[] row = [.. Enumerable.Range(0, 8).Select(static i => Place(new Vector3(i * 3, 0, 0)))];
            GameLoop.StepFor(0.2);
            return row;
        }
    }

    [Theory]
    [InlineData(Weapon.AK47, 14)]
    [InlineData(Weapon.Pistol, 10)]
    [InlineData(Weapon.MachineGun, 14)]
    [InlineData(Weapon.RPG, 20)]
    [InlineData(Weapon.Grenade, 11)]
    public void A_soldier_kills_with_every_kind_of_weapon(Weapon weapon, float distance)
    {
        var soldier = Place(weapon: weapon);
        var enemy = Place(new Vector3(0, 0, distance), SoldierType.Terrorist);
        GameLoop.StepFor(0.3);
        // Allows 60 attempts half a second apart, so 30 seconds at most, and stops as soon as the
        // enemy dies. The result of Fire is ignored: a refused shot merely uses up one attempt.
        for (var i = 0; i < 60 && !enemy.health.IsDeath(); i++)
        {
            soldier.autoFire.Fire(enemy.Object);
            GameLoop.StepFor(0.5);
        }
        Assert.True(enemy.health.IsDeath());
        Assert.Empty(Complaints);
    }

    [Fact]
    public void The_green_smoke_of_a_soldier_calls_one_jet_to_where_it_lands()
    {
        // The smoke touches the ground and the road at the same time.
        new SceneObject("road") { Layer = GameLayers.Ground }
            .Add(new BoxCollider { Size = new Vector3(20, 2, 20), Centre = new Vector3(0, -1, 10) });
        var soldier = Place(weapon: Weapon.GreeSmokeGranade);
        GameLoop.StepFor(0.3);
        // The target is the middle of the road, whose box has its top at height 0, level with the
        // ground.
        Assert.True(soldier.autoFire.Fire(new Vector3(0, 0, 10)));
        GameLoop.StepFor(3);
        // Assert.Single fails if the two surfaces call a jet each. The place is read from the
        // jet's own behaviour tree, so the test covers the whole way from the smoke to the pilot's
        // target.
        var target = Assert.Single(Scenes.FindAll<Jet>()).Object.Require<BehaviourTree>().Get<Vector3>("Target");
        Assert.True(Vector3.Distance(target, new Vector3(0, 0, 10)) < 1, $"It comes to {target}.");
        Assert.Empty(Complaints);
    }

    /// <summary>Only 900 kilograms of the tank's weight count for the damage.</summary>
    [Theory]
    [InlineData(5, false, false)]
    [InlineData(7, true, false)]
    [InlineData(10, true, true)]
    public void A_soldier_who_is_run_over_stands_gets_up_or_dies_depending_on_the_speed(float speed, bool falls, bool dies)
    {
        var soldier = Place(new Vector3(0, 0, 6), SoldierType.CityPolice);
        // Without armour and with exactly 8 health, the outcome depends on the damage of the
        // collision alone and not on the values of this kind of soldier.
        soldier.health.armor = 0;
        soldier.health.currentHealth = soldier.health.startingHealth = 8;
        var tank = Spawn(made =>
        {
            made.Layer = GameLayers.Players;
            made.Add(new Body { Mass = 3000, UsesGravity = false });
            made.Add(new BoxCollider { Size = new Vector3(2, 2, 3), Centre = Vector3.UnitY * 1.2f });
        });
        GameLoop.StepFor(0.2);
        var body = tank.Require<Body>();
        for (var i = 0; i < 60; i++)
        {
            // The velocity is set again in each frame because the collision would otherwise slow
            // the tank down. Its front is 1.5 ahead of its centre, so at speed 5 it gets 6.5 far
            // in these 60 frames, just past the soldier at 6.
            body.Velocity = Vector3.UnitZ * speed;
            GameLoop.Step();
        }
        Assert.Equal((falls, dies), (soldier.inRagdoll, soldier.health.IsDeath()));
        // The tank has to go before the soldier gets up, or it would stand in his way. Twelve
        // seconds are enough for a survivor to rise and for a dead soldier to leave the scene.
        tank.Destroy();
        GameLoop.StepFor(12);
        Assert.Equal(!dies, soldier.Object.ActiveInTree);
        Assert.True(dies || !soldier.inRagdoll);
    }

    [Fact]
    public void A_soldier_whom_an_explosion_throws_gets_up_where_he_lay_and_goes_on()
    {
        var soldier = Place(state: Soldier.SoldierState.Hold);
        GameLoop.StepFor(0.2);
        soldier.ragdollManager.AddExplosionForce(2000, new Vector3(-1, 0, 0), 4, pResetRagdoll: true, 4);
        var hips = soldier.Object.GetInTree<SoldierRender>()!.Object.Find(SoldierBones.Hips)!;
        var lay = Vector3.Zero;
        // The position is taken before each step, so lay ends up as the last place of the hips
        // while the body was still limp.
        for (; soldier.ragdollManager.state == RagdollManager.RagdollState.ragdolled; GameLoop.Step())
            lay = hips.Position;
        // Standing hips are at a height of 0.8. If the loop never ran, lay would still be zero,
        // only 0.8 away, and the test would fail here.
        Assert.True(Vector3.Distance(lay, new Vector3(0, 0.8f, 0)) > 1, $"He lies at {lay}.");
        Assert.InRange(lay.Y, 0, 0.6f);
        GameLoop.StepFor(8);
        Assert.False(soldier.inRagdoll);
        // The soldier's object must have followed the body: its position is compared with the spot
        // on the ground below the hips, not with the place where he stood before the explosion.
        Assert.True(
            Vector3.Distance(soldier.Position, lay with { Y = 0 }) < 0.8f, $"He lay at {lay} and stands at {soldier.Position}.");
        Assert.Equal(0.8f, hips.Position.Y, 0.1f);
        Assert.Equal(TreeStatus.Running, soldier.behaviorTree.Status);
        // The soldier no longer holds its old place.
        Assert.Equal((int)Soldier.SoldierState.Patrol, soldier.behaviorTree.Get<int>("State"));
        soldier.Go(new Vector3(5, 0, 5), pUsingTree: false);
        GameLoop.StepFor(4);
        Assert.True(Vector3.Distance(soldier.Position, new Vector3(5, 0, 5)) < 0.6f);
    }

    [Fact]
    public void A_soldier_who_falls_onto_a_roof_jumps_down_and_goes_on()
    {
        new SceneObject("house") { Layer = GameLayers.Environment }
            .Add(new BoxCollider { Size = new Vector3(8, 4, 8), Centre = new Vector3(0, 2, 0) });
        // The mesh has two separate surfaces, the ground at height 0 and the roof at height 4, so
        // there is no walkable way down and the soldier has to jump. It is set before the soldier
        // is placed.
        NavigationMesh.Current = new NavigationMesh(
            [NavigationShape.Box(new(0, -1, 0), new(100, 2, 100)), NavigationShape.Box(new(0, 2, 0), new(8, 4, 8))]);
        var soldier = Place(new Vector3(1, 6, 0));
        soldier.ragdollManager.RagdollCharacter(pResetRagdoll: true, 2);
        while (soldier.inRagdoll)
            GameLoop.Step();
        Assert.Equal(4, soldier.Position.Y, 0.1f);
        var roof = soldier.Position;
        GameLoop.StepFor(0.3);
        // The horizontal direction of the first 0.3 seconds. If he hasn't moved, Normalize gives
        // NaN, the comparison is false and the test fails as well.
        var way = Vector3.Normalize((soldier.Position - roof) with { Y = 0 });
        Assert.True(Vector3.Dot(soldier.Object.Forward, way) > 0.9f, "He jumps backwards.");
        var longest = 0f;
        for (var i = 0; i < 160; i++)
        {
            var last = soldier.Position;
            GameLoop.Step();
            longest = MathF.Max(longest, Vector3.Distance(last, soldier.Position));
        }
        // The longest move in one frame tells a jump from a teleport: being put on the ground at
        // once would cover about 4 in a single frame, while less than 0.1 would mean that he
        // hardly moved.
        Assert.InRange(longest, 0.1f, 0.4f);
        Assert.Equal(0, soldier.Position.Y, 0.1f);
        Assert.Equal(TreeStatus.Running, soldier.behaviorTree.Status);
        soldier.Go(new Vector3(9, 0, 0), pUsingTree: false);
        GameLoop.StepFor(6);
        Assert.True(Vector3.Distance(soldier.Position, new Vector3(9, 0, 0)) < 0.6f, $"{soldier.Position}");
    }

    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public void A_soldier_gets_up_from_the_side_on_which_he_lies(int push)
    {
        var soldier = Place();
        GameLoop.StepFor(0.2);
        soldier.ragdollManager.AddForce(new Vector3(0, 0, push * 60), pResetRagdoll: true, 3);
        var hips = soldier.Object.GetInTree<SoldierRender>()!.Object.Find(SoldierBones.Hips)!;
        // The height of the hips' forward direction: above zero he lies on his back, below zero on
        // his belly. A push of -1 throws him backwards, so lay must be positive.
        var lay = 0f;
        for (; soldier.ragdollManager.state == RagdollManager.RagdollState.ragdolled; GameLoop.Step())
            lay = hips.Forward.Y;
        GameLoop.StepFor(0.4);
        Assert.Equal(push < 0, lay > 0);
        // The product is positive only if he still faces the same way shortly after he starts to
        // get up. 0.9 and 0.8 give 0.72 and pass, while 0.9 and -0.8 mean that he flipped over.
        Assert.InRange(lay * hips.Forward.Y, 0.5f, 1);
    }

    [Fact]
    public void A_soldier_who_is_knocked_down_before_a_throw_keeps_the_grenade_and_can_throw_later()
    {
        var soldier = Place(weapon: Weapon.Grenade);
        GameLoop.StepFor(0.3);
        var gun = soldier.autoFire.shooting!;
        var hold = Hold();
        soldier.autoFire.Fire(new Vector3(0, 0, 10));
        GameLoop.StepFor(0.25);
        // This proves that the throw has begun. The knock must fall between this moment and the
        // grenade's release, or the test would miss its case.
        Assert.False(gun.canFire);
        soldier.ragdollManager.RagdollCharacter(pResetRagdoll: true, 1);
        GameLoop.StepFor(0.1);
        Assert.True(gun.canFire);
        // No Trajectory in the scene means that no grenade is flying, although the throw was under
        // way.
        Assert.Empty(Scenes.FindAll<Trajectory>());
        Assert.Equal(TreeStatus.Paused, soldier.behaviorTree.Status);
        GameLoop.StepFor(6);
        Assert.Equal(TreeStatus.Running, soldier.behaviorTree.Status);
        Assert.Equal(hold, Hold());

        // Reads the weapon stance from the animator, so that the stance after getting up can be
        // compared with the one before the throw.
        float Hold() => soldier.Object.GetInTree<Animator>()!.Number(GameConstsAnime.c_WeaponType);
    }

    [Theory]
    [InlineData(0.25f)] // the trigger is pulled, but the rocket hasn't left yet
    [InlineData(0.9f)] // while the next rocket is being loaded
    public void A_soldier_who_is_knocked_down_while_he_uses_a_rocket_launcher_can_fire_it_later(float seconds)
    {
        var soldier = Place(weapon: Weapon.RPG, state: Soldier.SoldierState.Hold);
        GameLoop.StepFor(0.3);
        Assert.True(soldier.autoFire.Fire(new Vector3(0, 0, 20)));
        // Waits up to 60 frames for the ammunition to reach zero, so the seconds of each row are
        // counted from the shot and not from the order to fire.
        for (var i = 0; i < 60 && soldier.autoFire.shooting!.Networkm_CurrentCountAmmo > 0; i++)
            GameLoop.Step();
        GameLoop.StepFor(seconds);
        soldier.ragdollManager.RagdollCharacter(pResetRagdoll: true, 1);
        GameLoop.StepFor(8);
        Assert.False(soldier.inRagdoll);
        Assert.True(soldier.autoFire.shooting!.canFire);
    }

    [Fact]
    public void Fists_reach_as_far_as_an_arm_is_long()
    {
        var soldier = Place(kind: SoldierType.Zumbi, weapon: Weapon.BodyAttack);
        var near = Place(new Vector3(0, 0, 1.3f), SoldierType.Terrorist);
        GameLoop.StepFor(0.2);
        // The pair of calls puts the reach between 1.3 and 1.7. The refused blow must not start a
        // pause, or the one after it would be refused too.
        Assert.False(soldier.BodyAttack(1, new Vector3(0, 0, 1.7f)));
        Assert.True(soldier.BodyAttack(1, near.Position));
        // A second blow right after the first is refused. After another 1.5 seconds the same call
        // succeeds.
        Assert.False(soldier.BodyAttack(2, near.Position));
        GameLoop.StepFor(1.5);
        Assert.True(near.health.currentHealth < near.health.startingHealth);
        Assert.True(soldier.BodyAttack(2, near.Position));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_soldier_who_is_knocked_down_in_the_middle_of_a_blow_hurts_nobody()
    {
        var soldier = Place(kind: SoldierType.Zumbi, weapon: Weapon.BodyAttack);
        var near = Place(new Vector3(0, 0, 1.3f), SoldierType.Terrorist);
        GameLoop.StepFor(0.2);
        Assert.True(soldier.BodyAttack(1, near.Position));
        // A blow does its damage some time after BodyAttack returns true. The fall comes 0.1
        // seconds in, before that moment, and has to cancel it.
        GameLoop.StepFor(0.1);
        soldier.ragdollManager.RagdollCharacter(pResetRagdoll: true, 2);
        GameLoop.StepFor(1.5);
        Assert.Equal(near.health.startingHealth, near.health.currentHealth);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_guard_ignores_distant_enemies_until_one_hits_him(bool isHit)
    {
        var guard = Place(
            kind: SoldierType.Terrorist, weapon: Weapon.AK47, mind: GameTrees.Require("", "", "terrorist"),
            state: Soldier.SoldierState.Hold);
        var enemy = Place(new Vector3(0, 0, 20));
        // For two seconds the enemy stands 20 away without having done anything. Only in the
        // second row does he then become the source of damage, which is what must make the guard
        // shoot back.
        GameLoop.StepFor(2);
        if (isHit)
            guard.health.TakeDamage(1, enemy.Object, Weapon.AK47);
        GameLoop.StepFor(6);
        Assert.Equal(isHit, enemy.health.currentHealth < enemy.health.startingHealth);
    }

    [Fact]
    public void Zombies_go_to_a_soldier_who_has_just_fallen()
    {
        var zombie = Place(kind: SoldierType.Zumbi, mind: GameTrees.Require("", "", "zombie"));
        var fallen = Place(new Vector3(0, 0, 6));
        GameLoop.StepFor(0.2);
        fallen.health.TakeDamage(100, null, Weapon.none);
        // The fallen soldier lies for five seconds, as the next test shows, so after 4.5 his body
        // is still there to be measured against.
        GameLoop.StepFor(4.5);
        Assert.InRange(Vector3.Distance(zombie.Position, fallen.Position), 0, 1.5f);
    }

    [Fact]
    public void Dead_soldiers_lie_for_five_seconds_and_return_from_the_pool_as_new_ones()
    {
        var soldier = Place(kind: SoldierType.Terrorist, weapon: Weapon.AK47);
        // A group other than the default makes the later check for 0 meaningful.
        soldier.group = 3;
        GameLoop.StepFor(0.3);
        // The gun is remembered now because the soldier gives it up when he dies, and it has to
        // return to the pool on its own.
        var gun = soldier.autoFire.shooting!.Object;
        soldier.health.TakeDamage(100, null, Weapon.none);
        // The checks at 4.9 and 5.1 seconds enclose the moment at which the body disappears.
        GameLoop.StepFor(4.9);
        Assert.True(soldier.Object.ActiveInTree && soldier.inRagdoll);
        GameLoop.StepFor(0.2);
        Assert.False(soldier.Object.ActiveInTree);
        Assert.False(Pool.IsTaken(gun));

        var next = Place(new Vector3(9, 0, 9));
        // It must be the very same object, otherwise the checks below would say nothing about what
        // a former life leaves behind.
        Assert.Same(soldier, next);
        GameLoop.StepFor(0.5);
        Assert.Equal(
            (0, false, false, Weapon.none, GameLayers.Military),
            (next.group, next.health.IsDeath(), next.inRagdoll, next.Weapon, next.Object.Layer));
        Assert.Equal(new Vector3(9, 0, 9), next.Position);
        Assert.Equal(next.health.startingHealth, next.health.currentHealth);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_soldier_who_surrenders_drops_the_weapon_and_sits_down()
    {
        var soldier = Place(weapon: Weapon.AK47);
        GameLoop.StepFor(0.3);
        Assert.Equal(Weapon.AK47, soldier.Weapon);
        soldier.Surrender();
        GameLoop.StepFor(2);
        Assert.Equal((Weapon.none, GameConstsAnime.c_AnimeType_Idle_SittingOnGround), (soldier.Weapon, soldier.CurrentAnimation));
        // Standing hips are at about 0.8, so a height of 0.6 or less shows that the pose has
        // really changed and not just the animation's number.
        Assert.InRange(soldier.Object.GetInTree<Animator>()!.Bone(BoneRole.Hips)!.Position.Y, 0, 0.6f);
    }

    [Fact]
    public void A_soldier_who_is_hit_makes_only_his_group_stronger()
    {
        Soldier[] all = [.. Enumerable.Range(0, 3).Select(i => Place(new Vector3(i * 3, 0, 0)))];
        GameLoop.StepFor(0.2);
        all[0].group = all[1].group = 7;
        // The first two share group 7, and the third keeps the group it was placed with. The
        // soldier who is hit gains nothing himself, and the health of his comrade rises at once,
        // without a step of the loop.
        all[0].ragdollManager.RagdollCharacter(pResetRagdoll: true, 3);
        Assert.Equal(
            [false, true, false], all.Select(static one => one.health.currentHealth > one.health.startingHealth));
    }
}
