/*
 * Builds the scenery of a map twice, first without a draw callback in the window and then with an
 * empty one, and compares the solid colliders as text. Both builds start from the same seed, so a
 * difference comes from code that asks whether there is a window. Names, positions, tilts and the
 * order of the colliders all have to agree.
 */
using System.Reflection;
using Ironvale.Content.Maps;
using Ironvale.Content.Maps.CopperGulch;
using Ironvale.Content.Maps.Emberworks;
using Ironvale.Content.Maps.Frostmere;
using Ironvale.Content.Maps.LanternBay;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;

namespace Ironvale.Tests.Content;

public class SceneryTests : GameTest
{
    [Theory]
    [InlineData(typeof(CopperGulch))]
    [InlineData(typeof(LanternBay))]
    [InlineData(typeof(Frostmere))]
    [InlineData(typeof(Emberworks))]
    public void Players_have_the_same_obstacles_as_a_server_without_a_window(Type map)
    {
        var onServer = Build();
        var drawing = typeof(Window).GetField("draw", BindingFlags.NonPublic | BindingFlags.Static)!;
        drawing.SetValue(null, static () => { });
        try
        {
            Assert.Equal(onServer, Build());
        }
        finally
        {
            // The field is static and would make later tests run as if they had a window, so it is
            // cleared even when the comparison fails.
            drawing.SetValue(null, null);
        }

        string[] Build()
        {
            GameWorld.Begin(seed: 1);
            foreach (var _ in ((BattleMap)Activator.CreateInstance(map)!).BuildScenery())
                GameLoop.Step();
            // Triggers block nobody and may differ. Two decimals hide rounding noise.
            return [.. Scenes.FindAll<Collider>().Where(static one => !one.IsTrigger).Select(static one =>
                $"{one.Name} {one.Position:0.00} {one.Object.Up:0.00}")];
        }
    }
}
