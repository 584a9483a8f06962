using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Peers;
using Ironvale.Tests.Net;
using Ironvale.Tests.Match;

namespace Ironvale.Tests.Combat;

/// <summary>
/// The messages of combat, byte for byte. A half float is sent as a packed integer, whose length depends on its value: 80 is
/// 0x5500, which is sent as F94C10. Of the engine's own messages, 2 is a call to clients, 3 shows an object, 5 is a call to the
/// server, and 6 an update, which begins with the net id and the component's number.
/// </summary>
public class CombatWireTests : PeerWorld
{
    private const string Nobody = "FBFFFFFFFF";

    private readonly Peer server;
    private readonly Peer alice;

    public CombatWireTests()
    {
        server = Add("server");
        alice = Add("alice");
        server.Do(() => Skirmish.Match.Serve());
        alice.Do(() =>
        {
            Wiretap.Install();
            Skirmish.Match.Join();
        });
        StepFor(0.2);
    }

    [Fact]
    public void Health_and_its_calls_have_this_form()
    {
        server.Do(() => SmallMatch.Spawn(Skirmish.Pedestrian, prepare: one =>
        {
            var health = one.Require<HealthCustom>();
            health.startingHealth = 80;
            health.defaultShieldLevel = 10;
            health.lives = 3;
        }));
        StepFor(0.3);
        Assert.EndsWith(Bytes("0800 F94C10 00 F94010 03"), Sent(0, 3).Single());

        server.Do(() => Skirmish.Get<HealthCustom>(1).TakeDamage(30, null, Weapon.TankShell));
        StepFor(0.3);
        Assert.Equal(Bytes("01 00 05 F94A90 00"), Sent(0, 6).Single());
        Assert.Equal(Bytes("FBD8DEDBFF 01 0000A041 00 05000000"), Sent(0, 2).Single());

        // The death is sent before the damage.
        server.Do(() => Skirmish.Get<HealthCustom>(1).TakeDamage(100, Skirmish.Get<HealthCustom>(1).Object, Weapon.TankMine));
        StepFor(0.3);
        Assert.Equal([Bytes("FB9EE09B7B 01 01 06000000"), Bytes("FBD8DEDBFF 01 0000C842 01 06000000")], Sent(0, 2).Skip(1));
        Assert.Equal(Bytes("01 00 03 F9C810 01"), Sent(0, 6).Last());
    }

    [Fact]
    public void Explosives_and_their_flight_have_this_form()
    {
        server.Do(() =>
        {
            var owner = SmallMatch.Spawn(Skirmish.Pedestrian);
            var shell = SmallMatch.Spawn(Arsenal.Shell, new Vector3(1, 50, 0), prepare: one =>
            {
                var explosion = one.Require<Explosion>();
                explosion.owner = owner;
                explosion.canHit = true;
                explosion.addOnRange = 0.5f;
                explosion.addOnExplosion = 2;
            });
            shell.Require<Trajectory>().Laucher(
                new Vector3(0, 8, 4), true, 0, 1, true, false, false, default, NetObject.Invalid, 1);
        });
        StepFor(0.05);
        const string atRest = "1F00 00 00000000 00000000 00000000 00000000 00000000 00000000 00" + Nobody;
        Assert.EndsWith(Bytes("0900 01 01 05 F92F10 F93710" + atRest), Sent(0, 3).Last());
        // The shell flies, points along its path and leaves a trail. Then come its start, its speed, a factor for the speed, and
        // object 1, which fired the shell.
        Assert.Equal(
            Bytes("02 01 00 F10B 0B 0000803F 00004842 00000000 00000000 00000041 00008040 F93310 01"), Sent(0, 6).Single());

        server.Do(() => Skirmish.Get<Explosion>(2).DelayExplosion(0));
        StepFor(0.1);
        Assert.Equal([Bytes("FB2AB7240B 02"), Bytes("FB66F39169 02")], Sent(0, 2));
    }

    [Fact]
    public void A_shot_has_this_form_from_the_trigger_to_the_server()
    {
        server.Do(() => SmallMatch.Spawn(Skirmish.Fighter, owner: 0, prepare: one =>
        {
            var gun = one.Require<Shooting>();
            gun.Networkm_CurrentCountAmmo = -1;
            gun.recoilItem = gun.turret;
            gun.fireTransform!.LocalRotation = Quaternion.Identity;
        }));
        StepFor(0.2);
        Assert.Contains(Bytes("0700" + Nobody + "0000"), Sent(0, 3).Single());
        alice.Do(() =>
        {
            var gun = Skirmish.Get<Shooting>(1);
            gun.fireTransform!.LocalRotation = Quaternion.Identity;
            gun.PrepareHoldFire();
            gun.Fire(true, new Vector3(0, 0, 8), 1);
        });
        StepFor(0.2);
        // After the ids of the call and of the gun come the force, the direction (raised by 12 degrees to reach the target), the
        // place of the muzzle, whether there is a target, and the target's place and net id.
        Assert.Equal(
            Bytes("FB126A8F89 01 F94010 00000000 EFC5583E B6327A3F 00000000 0000803F 0000803F 01 00000000 00000000 00000041 01"),
            Sent(4, 5).Single());
        Assert.Equal(Bytes("FB913B20C6 01 00000000 EFC5583E B6327A3F"), Sent(0, 2).Single());
    }

    [Fact]
    public void What_a_client_sees_before_the_server_does_has_this_form()
    {
        server.Do(() =>
        {
            SmallMatch.Spawn(Skirmish.Fighter, owner: 0);
            var shell = SmallMatch.Spawn(Arsenal.Shell, prepare: one => one.Require<Explosion>().canHit = true);
            shell.Require<Explosion>().IgnoreTrigger = true;
        });
        StepFor(0.2);
        Assert.Equal("0201", Sent(0, 58).Single());
        Assert.True(server.Get(() => Skirmish.Get<Explosion>(2).exploded));

        // The client reports the momentum of the impact: ten metres a second times 900 kilograms, the greatest mass that counts.
        alice.Do(() => Skirmish.Get<Shooting>(1).Object.Require<Body>().Velocity = Vector3.UnitZ * 10);
        server.Do(() => SmallMatch.Spawn(Skirmish.Pedestrian));
        StepFor(0.2);
        Assert.Equal(Bytes("03 01 0000 0000 6570 8048"), Sent(4, 56).Single());
        Assert.Equal(91, server.Get(() => Skirmish.Get<HealthCustom>(3).currentHealth));
    }

    private string[] Sent(int channel, int id) => alice.Get(() => Wiretap.Bodies(channel, id));

    private static string Bytes(string spaced) => spaced.Replace(" ", "");
}
