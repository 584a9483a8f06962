/*
 * Checks what becomes of a tank and its player over several lives: score, deaths, name, number,
 * paint, shield and place. Most tests start a free-for-all with eight tanks, kill or remove some
 * and step the game until they are back. Two objects have to be told apart: the manager, which
 * holds a player's score and deaths, and the instance in the scene, which returns to the pool and
 * may serve another player. Several tests therefore compare instances first and then look for
 * remains of the former use.
 */
using Ironvale.Combat.Rendering;
using Ironvale.Content.Sounds;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Match;
using Ironvale.Match.Rules;
using Ironvale.Net;
using Ironvale.Profile;
using Ironvale.UI.Menus;

namespace Ironvale.Tests.Match;

public class TankTests : MatchTest
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_tank_from_the_pool_keeps_nothing_of_its_last_player(bool leavesAlive)
    {
        var match = StartMatch("FreeForAll");
        var former = Bots.First();
        // Gives the former player a point, so that a score carried over to the next one would
        // show.
        Kill(Bots.Last(), former);
        if (!leavesAlive)
            Kill(former, null);
        match.RemoveBot(former);
        match.SpawnNPCTank();

        var bot = Bots.Last();
        // The test means something only if the pool really gives out the same instance again.
        Assert.Same(former.m_Instance, bot.m_Instance);
        Assert.Equal(0, bot.m_Score);
        Kill(bot, Own);
        // The new death counts for the new bot only; the former one keeps its own count, 0 or 1
        // depending on the case.
        Assert.Equal((1, leavesAlive ? 0 : 1, 1), (bot.deadCount, former.deadCount, Own.m_Score));
    }

    [Fact]
    public void Every_tank_has_the_badge_of_its_rank_from_the_first_moment_on()
    {
        StartMatch("FreeForAll");
        Assert.All(GameManager.s_Tanks, static tank =>
            Assert.NotEmpty(tank.m_LandVehicle!.render!.Object.GetAllInTree<Decal>()));
    }

    [Fact]
    public void A_tank_keeps_its_look_from_life_to_life()
    {
        StartMatch("FreeForAll");
        // A destroyed player comes back with the skin that was chosen in the garage.
        PlayerDataManager.Instance!.ChangeSkin(Own.m_LandVehicle!.vehicleID, "Tiger");
        Own.m_PlayerIdentity!.skin = "Tiger";
        GameLoop.Step();
        var look = Own.m_LandVehicle!.render!.Object.Require<ApplyDecal>();
        var paint = look.skinComoVehicle[0].render.Paint;
        Assert.Equal("Tiger", look.skinComo.name);

        Kill(Own, Bots.First());
        StepUntil(static () => Own.IsAlive);
        GameLoop.Step();
        // The paint is compared too, because the skin's name alone doesn't show what is drawn.
        Assert.Equal(("Tiger", paint), (look.skinComo.name, look.skinComoVehicle[0].render.Paint));
    }

    [Fact]
    public void A_tank_bursts_with_a_bang_whatever_destroys_it()
    {
        StartMatch("FreeForAll");
        Kill(Bots.First(), null);
        Assert.Contains(Scenes.FindAll<AudioSource>(), static one => one.IsPlaying && one.Clip == BlastSounds.BigBlast);
    }

    [Fact]
    public void A_tank_that_is_listed_again_dies_once()
    {
        StartMatch("FreeForAll");
        var bot = Bots.First();
        var identity = Bots.First().m_PlayerIdentity!;
        var again = PlayerCard.OfBot("again", Color.White);
        // Lists the same instance a second time, under its old number but with another card. There
        // must still be eight tanks, and the kill must give one death and one point, not two.
        GameManager.AddTank(bot.m_Instance, identity.m_PlayerNumber, again, enable: true, enableControls: true);
        Kill(bot, Own);
        Assert.Equal((8, 1, 1), (GameManager.s_Tanks.Count, bot.deadCount, Own.m_Score));
    }

    [Fact]
    public void The_name_of_a_tank_may_contain_any_characters()
    {
        var match = StartMatch("LastManStanding");
        // The name holds a markup tag, brackets and a format placeholder, each of which could
        // spoil the message that announces the winner.
        match.CreatePlayerTank(
            1, NetServer.LocalConnection!, new PlayerCard(new VehicleData("armorcar"), "<size=99>)>@#], {0}", Color.White),
            takesPart: true);
        var winner = GameManager.s_Tanks.Last();
        // Goes through a copy, so that changes to the list during the kills can't disturb the
        // loop.
        foreach (var tank in GameManager.s_Tanks.ToArray())
        {
            if (tank != winner)
                Kill(tank, winner);
        }
        StepUntil(() => match.nextState == GameState.Preplay);
        Assert.StartsWith($"<color=#FFFFFF>{winner.GetName()}</color> wins the round", Message);
        Assert.DoesNotContain('<', winner.GetName());
    }

    [Fact]
    public void Players_without_a_name_get_different_ones()
    {
        var match = StartMatch("FreeForAll");
        for (short player = 1; player <= 2; player++)
        {
            // Both cards carry the same name, "Player", so the names must be made different on the
            // way.
            match.CreatePlayerTank(
                player, NetServer.LocalConnection!, new PlayerCard(new VehicleData("armorcar"), "Player", Color.White),
                takesPart: true);
        }
        Assert.Distinct(GameManager.s_Tanks.Select(static tank => tank.GetName()));
    }

    [Fact]
    public void The_return_of_a_tank_that_has_left_brings_back_no_other()
    {
        var match = StartMatch("FreeForAll");
        var former = Bots.First();
        Kill(former, Own);
        // The bot is removed while its return is still pending. If that return weren't dropped, it
        // would move the instance, which by then belongs to the new bot.
        GameLoop.StepFor(2);
        match.RemoveBot(former);
        match.SpawnNPCTank();
        var bot = Bots.Last();
        var place = bot.m_Instance.Position;
        GameLoop.StepFor(5);

        Assert.Same(former.m_Instance, bot.m_Instance);
        // The distance of 2 leaves room for small movements, but not for a jump to another spawn
        // point.
        Assert.InRange(Vector3.Distance(place, bot.m_Instance.Position), 0, 2);
    }

    [Fact]
    public void A_vehicle_has_its_shield_in_each_life()
    {
        StartMatch("FreeForAll");
        var bot = Bots.First();
        // Changes the vehicle of a tank that is already there; the short step lets the change take
        // effect before the shield is read.
        bot.m_LandVehicle!.vehicleID = "owl";
        GameLoop.StepFor(0.1);
        // The first round checks the shield after the change of vehicle, the other two after a
        // return.
        for (var life = 0; life < 3; life++)
        {
            Assert.Equal(40, bot.m_Health!.shieldLevel);
            Kill(bot, null);
            StepUntil(() => bot is { IsAlive: true, m_enabledMoviment: true });
        }
    }

    [Fact]
    public void Tanks_return_in_their_colours()
    {
        StartMatch("FreeForAll");
        var bot = Bots.First();
        var before = Paint();
        Kill(bot, Own);
        StepUntil(() => bot is { IsAlive: true, m_enabledMoviment: true }, 20);
        GameLoop.Step();
        Assert.Equal(before, Paint());

        // Looks the paint up anew on each call, so that the second comparison doesn't use a part
        // from the former life.
        Color Paint() => bot.m_LandVehicle!.render!.Object.Require<ApplyDecal>().skinComoVehicle[0].render.Paint;
    }

    /// <summary>On a pure colour, light and shadow would be invisible, so tanks get a softer one.</summary>
    [Fact]
    public void Colours_that_friends_choose_are_softer_on_their_tanks()
    {
        StartMatch("FreeForAll");
        foreach (var colour in UIRowLobbyUserEntry.Colors)
        {
            Own.m_PlayerIdentity!.m_Color.Value = colour;
            GameLoop.Step();
            var paint = Own.m_LandVehicle!.render!.Object.Require<ApplyDecal>().skinComoVehicle[0].render.Paint;
            // A pure red has 0 in two channels; after softening, even the smallest channel must be
            // above 0.15.
            Assert.True(MathF.Min(paint.R, MathF.Min(paint.G, paint.B)) > 0.15f, $"{colour} becomes {paint}.");
        }
    }

    [Fact]
    public void Tanks_that_are_marked_for_removal_go_once_and_for_good()
    {
        StartMatch("FreeForAll");
        var bot = Bots.First();
        Assert.True(bot.MarkSelfDestroy(1));
        // The second mark is refused and its shorter delay has no effect: all eight tanks are
        // still there until the first delay of one second is over.
        Assert.False(bot.MarkSelfDestroy(0));
        Assert.Equal(8, GameManager.s_Tanks.Count);

        GameLoop.StepFor(1.1);
        Assert.DoesNotContain(bot, GameManager.s_Tanks);
        // Removal is no death, so it doesn't count as one.
        Assert.Equal(0, bot.deadCount);
    }

    [Fact]
    public void The_rules_hear_once_of_each_player_who_leaves()
    {
        var match = StartMatch("FreeForAll");
        var rules = new SceneObject("Doorman").Add<Doorman>();
        // Replaces the rules by a recorder. One player then leaves through the removal of the
        // networked object and the other through RemoveBot, and both ways must report exactly
        // once.
        match.rulesProcessor = rules;
        var own = Own;
        var bot = Bots.First();
        Util.RemoveNetworkInstance(own.m_Instance);
        match.RemoveBot(bot);
        GameLoop.Step();
        Assert.Equal([own, bot], rules.Left);
    }

    [Fact]
    public void Players_get_the_smallest_free_number()
    {
        var match = StartMatch("FreeForAll");
        // The eight tanks hold the numbers 1 to 8. When 3 becomes free, it comes before 9.
        Assert.Equal(9, match.GetNextAvaliblePlayerNumber());
        match.RemoveBot(3);
        Assert.Equal(3, match.GetNextAvaliblePlayerNumber());
    }

    [Fact]
    public void Places_that_tanks_never_reached_are_free_again()
    {
        var match = StartMatch("FreeForAll");
        var tank = Own;
        // Each call claims a place before the tank has reached the last one. If those claims
        // stayed, the 16 points would soon run out; in the end, the eight tanks may hold only
        // eight.
        for (var i = 0; i < 100; i++)
            match.RespawnTank(tank, enableTank: true, respawnTime: 0);
        GameLoop.StepFor(1);
        Assert.Empty(Complaints);
        Assert.Equal(16 - 8, Scenes.FindAll<SpawnPoint>().Count(static point => point.IsEmptyZone));
    }

    /// <summary>
    /// Notes the tanks in the order in which they are reported, with repetitions, so that a double
    /// report shows up in the list.
    /// </summary>
    private sealed class Doorman : RulesProcessor
    {
        public List<TankManager> Left { get; } = [];

        public override void TankDisconnected(TankManager tank) => Left.Add(tank);
    }
}
