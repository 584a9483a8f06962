/*
 * Tests small helpers: coroutines that keep their outcome, a list and a pool that use objects
 * again, and the text form of colours. The coroutine test steps the game loop past the waits of
 * its routines, which note in the shared list of calls how far they got. The list and the pool get
 * their objects from one template, whose component holds just a text to tell them apart.
 */
namespace Ironvale.MasterServer.Tests.Utilities;

public class UtilityTests : World
{
    private static readonly Template ItemTemplate = new("item of a list", static item => item.Add<Item>());

    private readonly List<string> calls = [];

    [Fact]
    public void A_safe_routine_keeps_its_exception_or_its_value()
    {
        var owner = new SceneObject("owner").Add<Item>();
        var fails = owner.StartSafeCoroutine(Fail());
        var finds = owner.StartSafeCoroutine<int>(Find());
        owner.StartRoutine(Waits());
        SafeCoroutine.WaitAndCatchException(Fail(), exception => calls.Add($"caught {exception!.Message}"), permanent: true);
        // Fail throws after 0.1 seconds, so 0.2 seconds let all three of its runs reach the
        // exception.
        GameLoop.StepFor(0.2);
        Assert.Equal(("on purpose", 7, false), (fails.Exception?.Message, finds.Value, finds.WaitCoroutine.IsRunning));
        Assert.Equal(["caught on purpose"], calls);
        Assert.Single(Complaints, text => text.Contains("on purpose"));

        IEnumerator<object?> Fail()
        {
            yield return Wait.Seconds(0.1);
            throw new InvalidOperationException("on purpose");
        }

        IEnumerator<object?> Find()
        {
            yield return null;
            yield return 7;
            // Yielding 7 ends the routine with that value. If it went on, this entry would break
            // the assertion on calls.
            calls.Add("too far");
        }

        IEnumerator<Wait?> Waits()
        {
            var inner = owner.WaitOrException(Fail());
            while (inner.MoveNext())
                yield return inner.Current;
            calls.Add("too far");
        }
    }

    [Fact]
    public void A_list_uses_its_items_again_and_switches_off_the_rest()
    {
        var group = new SceneObject("group");
        var list = new GenericUIList<Item>(ItemTemplate.Make(group), group);
        list.Generate(["a", "b", "c", "d", "e"], (text, item) => item.Text = text);
        list.Generate(["x", "y", "z"], (text, item) => item.Text = text);
        Assert.Equal(["x", "y", "z"], group.GetAllInTree<Item>().Select(item => item.Text));
        // The second call needs three of the five objects. The last two are switched off but keep
        // "d" and "e", and GetObjectAt still reaches them. "c" is gone because the third object
        // now holds "z".
        Assert.Equal(5, group.Children.Count);
        Assert.Equal("e", list.GetObjectAt(4)!.Require<Item>().Text);
        Assert.Null(list.GetObjectAt(5));
        Assert.Null(list.FindObject(item => item.Text == "c"));
    }

    [Fact]
    public void A_pool_gives_back_what_was_stored_last()
    {
        var pool = new GenericPool<Item>(ItemTemplate.Make().Require<Item>());
        var first = pool.GetResource();
        var second = pool.GetResource();
        pool.Store(first);
        pool.Store(second);
        Assert.Same(second, pool.GetResource());
        Assert.Same(first, pool.GetResource());
        Assert.Throws<ArgumentNullException>(() => new GenericPool<Item>(null));
    }

    [Fact]
    public void Colours_have_a_text_form()
    {
        Assert.Equal("FF0000FF", SvHelper.ColorToHex(new Color(1, 0, 0)));
        // The last two digits are dropped: 80 would be about half opacity, yet the result equals a
        // colour made without an alpha value.
        Assert.Equal(new Color(0, 1, 0), SvHelper.HexToColor("00FF0080"));
    }

    private sealed class Item : Component
    {
        public string Text { get; set; } = "";
    }
}
