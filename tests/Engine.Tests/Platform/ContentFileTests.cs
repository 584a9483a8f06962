/*
 * Writes small JSON tables to a temporary folder and reads them through ContentFile as Weapon
 * records, to check both the values and the messages about faults. ContentFile.Folder is static,
 * so the constructor points it at the temporary folder and Dispose puts the usual one back. The
 * records at the end set the rules that the damaged tables break.
 */
using System.ComponentModel.DataAnnotations;

namespace Ironvale.Engine.Tests.Platform;

public class ContentFileTests : World
{
    private readonly string folder = Directory.CreateTempSubdirectory("content").FullName;
    /// <summary>
    /// Field initializers run before the constructor's body, so this still gets the folder that was
    /// set before the test.
    /// </summary>
    private readonly string usual = ContentFile.Folder;

    public ContentFileTests() => ContentFile.Folder = folder;

    public override void Dispose()
    {
        ContentFile.Folder = usual;
        Directory.Delete(folder, recursive: true);
        base.Dispose();
    }

    [Fact]
    public void A_table_is_read_with_its_defaults()
    {
        // The comment and the comma after the last field and entry are meant to be accepted. Three
        // numbers become a Vector3, and "#FF0000" becomes the colour (1, 0, 0).
        Write("""
            [
              // the usual one
              { "id": "cannon", "damage": 12.5, "kind": "Shell", "muzzle": [0, 1, 2], "paint": "#FF0000", "spread": { "angle": 3 } },
              { "id": "mine", "damage": 0, "kind": "Mine", "spread": { "angle": 90 }, },
            ]
            """);
        var weapons = ContentFile.ReadList<Weapon>("weapons.json");
        Assert.Equal(
            new Weapon("cannon", 12.5f, Kind.Shell, new Spread { Angle = 3 })
            {
                Muzzle = new Vector3(0, 1, 2),
                Paint = new Color(1, 0, 0),
            },
            weapons[0]);
        Assert.Equal("mine", weapons[1].Id);
    }

    /// <summary>
    /// Each row gives the text, the entry that the message must name and the fault in it. In the
    /// first row the entry before the damaged one is sound, so naming just the first entry would
    /// fail. An entry with an empty id can't be named by it, and text that breaks off is reported
    /// by file and line.
    /// </summary>
    [Theory]
    [InlineData(
        """[{ "id": "mine", "damage": 1, "kind": "Mine", "spread": { "angle": 0 } }, { "id": "cannon", "kind": "Shell", "spread": { "angle": 0 } }]""",
        "cannon",
        "missing: 'damage'")]
    [InlineData(
        """[{ "id": "cannon", "damage": 1, "damge": 2, "kind": "Shell", "spread": { "angle": 0 } }]""",
        "cannon",
        "field damge: there is no such field")]
    [InlineData(
        """[{ "id": "cannon", "damage": "much", "kind": "Shell", "spread": { "angle": 0 } }]""",
        "cannon",
        "field damage: the value is of the wrong type")]
    [InlineData(
        """[{ "id": "cannon", "damage": 100.4, "kind": "Shell", "spread": { "angle": 0 } }]""",
        "cannon",
        "field damage: 100.4 is not between 0 and 100")]
    [InlineData(
        """[{ "id": "cannon", "damage": 1, "kind": "Shel", "spread": { "angle": 0 } }]""",
        "cannon",
        "field kind: it must be one of Shell, Mine")]
    [InlineData(
        """[{ "id": "cannon", "damage": 1, "kind": "Shell", "spread": { "angle": 91 } }]""",
        "cannon",
        "field spread.angle: 91 is not between 0 and 90")]
    [InlineData(
        """[{ "id": "cannon", "damage": 1, "kind": "Shell", "spread": null }]""", "cannon", "field spread: it must not be null")]
    [InlineData(
        """[{ "id": "cannon", "damage": 1, "kind": "Shell", "spread": { "angle": 1 }, "muzzle": [1, 2] }]""",
        "cannon",
        "field muzzle: 3 numbers")]
    [InlineData("""[{ "id": "", "damage": 1, "kind": "Shell", "spread": { "angle": 1 } }]""", "entry", "field id")]
    [InlineData(
        """[{ "id": "mine", "damage": 1, "kind": "Mine", "spread": { "angle": 0 } }, { "id": "mine", "damage": 2, "kind": "Mine", "spread": { "angle": 0 } }]""",
        "mine",
        "field id: another entry")]
    [InlineData("""[{ "id": "cannon", "damage": 1 """, "weapons.json", "line 1")]
    public void A_damaged_table_ends_the_start_and_says_where_the_fault_is(string text, string entry, string field)
    {
        Write(text);
        var fault = Assert.Throws<ContentException>(() => ContentFile.ReadList<Weapon>("weapons.json"));
        // The message names the table by "Content/", not by the temporary folder that it was
        // really read from.
        Assert.StartsWith("Content/weapons.json: ", fault.Message);
        Assert.Contains(entry, fault.Message);
        Assert.Contains(field, fault.Message);
        Assert.True(GameLoop.IsQuitting);
    }

    [Fact]
    public void A_missing_table_is_named()
    {
        var fault = Assert.Throws<ContentException>(() => ContentFile.Read<Weapon>("nothing.json"));
        Assert.Contains("Content/nothing.json", fault.Message);
    }

    private void Write(string text) => File.WriteAllText(Path.Combine(folder, "weapons.json"), text);

    public enum Kind { Shell, Mine }

    /// <summary>
    /// The constructor's parameters have no defaults, so a table must give them; Muzzle and Paint
    /// may be left out and are then zero and white. As Weapon and Spread are records, the test can
    /// compare them by value.
    /// </summary>
    public record Weapon([MinLength(1)] string Id, [Range(0, 100)] float Damage, Kind Kind, Spread Spread)
    {
        public Vector3 Muzzle { get; init; }
        public Color Paint { get; init; } = Color.White;
    }

    public record Spread
    {
        [Range(0, 90)] public required float Angle { get; init; }
    }
}
