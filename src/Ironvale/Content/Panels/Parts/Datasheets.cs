using Ironvale.Engine.UI;
using Ironvale.Garage.Upgrades;
using Ironvale.UI.Widgets;

namespace Ironvale.Content.Panels.Parts;

/// <summary>
/// Values with bars below them. Most bars have the colour of steel, because amber marks things that are chosen or can be pressed.
/// The gain from a purchase is green.
/// </summary>
internal static class Datasheets
{
    private const float BarHeight = 8;

    private static readonly PanelStyle Steel = new(Color.FromRgb(0xD5E0F5), Color.FromRgb(0x93A7CC), BarHeight / 2);
    private static readonly PanelStyle Gain = new(Theme.Good, Color.FromRgb(0x5DB04C), BarHeight / 2);

    extension(UiRect column)
    {
        /// <summary>Adds the five values of a vehicle, one below the other.</summary>
        /// <param name="spacing">The space between two values.</param>
        public UIDatasheet AddDatasheet(float spacing = 13)
        {
            var lines = column.AddColumn("Datasheet", spacing);
            var sheet = lines.Object.Add<UIDatasheet>();
            sheet.m_CanvasGroupAnimationDatasheet = lines.Object.Add<UiGroup>();
            sheet.m_tx_damage = lines.Rect.AddStat("Damage", Icons.Explosion, Phrase.Of("UpgradePanel.tx_damage"));
            sheet.m_tx_distance = lines.Rect.AddStat("Reach", Icons.Bullseye, Phrase.Of("UpgradePanel.tx_distance"));
            sheet.m_tx_fire = lines.Rect.AddStat("FireRate", Icons.Gears, Phrase.Of("UpgradePanel.tx_fire"));
            sheet.m_tx_armor = lines.Rect.AddStat("Armour", Icons.Shield, Phrase.Of("UpgradePanel.tx_amor"));
            sheet.m_tx_speed = lines.Rect.AddStat("Speed", Icons.Gauge, Phrase.Of("UpgradePanel.tx_speed"));
            return sheet;
        }

        /// <summary>Adds the five values, and more about the gun and the mines.</summary>
        /// <inheritdoc cref="AddDatasheet"/>
        public UIDatasheet AddWholeDatasheet(float spacing)
        {
            var sheet = column.AddDatasheet(spacing);
            var row = sheet.Object.Require<UiRect>().AddRow("More", Theme.SmallGap);
            sheet.m_tx_timeCharge = row.Rect.AddFact(Icons.Clock, "UpgradePanel.tx_charge");
            sheet.m_tx_timeCharge.Rect.Growing();
            sheet.m_tx_mines = row.Rect.AddFact(Icons.Bomb, "UpgradePanel.tx_mines");
            return sheet;
        }

        private Label AddFact(string icon, string text)
        {
            column.AddIcon("Icon", icon, 14, Theme.FaintText).Rect.AtLeast(22, 20);
            column.AddLabel("Name", Phrase.Of(text), Theme.Body with { Size = 15 });
            return column.AddLabel("Value", "", Theme.Strong with { Size = 15 });
        }

        public UIStatLine AddStat(string name, string icon, Phrase text)
        {
            var stat = column.AddColumn(name, 5);
            var row = stat.Rect.AddRow("Text", 10);
            var symbol = row.Rect.AddIcon("Icon", icon, 16, Theme.FaintText);
            symbol.Rect.AtLeast(22, 22);
            var title = row.Rect.AddLabel("Name", text, Theme.Strong with { Colour = Theme.SoftText });
            title.Rect.Growing();
            var gain = row.Rect.AddLabel("Gain", "", Theme.Strong with { Colour = Theme.Good }, Align.Right);
            var value = row.Rect.AddLabel("Value", "", Theme.Strong with { Size = 18 }, Align.Right);
            var gained = stat.Rect.AddSteelBar("Bar");
            gained.Fill!.Object.Require<Panel>().Style = Gain;
            var bar = gained.Object.Require<UiRect>().AddSteelBar("Now");
            bar.Object.Require<Panel>().Style = new PanelStyle(Color.Clear);
            return stat.Object.Add(new UIStatLine
            {
                m_icon = symbol,
                m_name = title,
                m_value = value,
                m_gain = gain,
                m_bar = bar,
                m_gainBar = gained,
            });
        }

        /// <summary>Adds a steel-coloured bar that shows a number, and that the player can't change.</summary>
        public Slider AddSteelBar(string name, float maximum = 1)
        {
            var bar = column.AddBar(name, maximum);
            bar.Fill!.Object.Require<Panel>().Style = Steel;
            return bar;
        }

        /// <summary>
        /// Adds a bar for the condition of a vehicle, from 0 to 100. It becomes red as the condition gets worse.
        /// </summary>
        public Slider AddWear(string name)
        {
            var bar = column.AddBar(name, GameConsts.k_maxDurability);
            bar.Fill!.Object.Require<Panel>().Style = new PanelStyle(Color.White, BarHeight / 2);
            bar.Object.Add(new UIMixColorBar { m_FullHealthColor = Theme.Good, m_ZeroHealthColor = Theme.Bad });
            return bar;
        }
    }
}
