using Varno.Game.Heroes;
using Varno.Screens.Heroes;
using Varno.Screens.Rewards;
using Varno.Screens.Weapons;

namespace Varno.Screens.Chips;

/// <summary>Gives a chip its next star.</summary>
public sealed class ChipStarPage : ShowcasePage<ChipInfoUI>
{
    [Bound] private StarPanel stars = null!;

    public override void Refresh()
    {
        int star = Screen.Record.Star, now = ChipIcons.SkillOf(Screen.Row, star), then = ChipIcons.SkillOf(Screen.Row, star + 1);
        STAR_TABLE? next = Tables.GetStarTable(StarTableType.BossWafer, Screen.Shown, star);
        stars.Show(star, next, Screen.Status, StatusHelper.Instance.GetChipStatusX(Screen.Chip, bAddStar: next is { n_MATERIAL: not 0 }, refbIsMainSubChip: true),
            then == now ? 0 : then, Screen.IsOwned, () => Net.Send(new UpgradeStarChipReq { ChipID = Screen.Shown }, _ => Screen.Improved(Improvement.Star)));
    }
}

/// <summary>Analysis lets a chip help while no weapon carries it.</summary>
public sealed class ChipAnalysisPage : ShowcasePage<ChipInfoUI>
{
    private const int Top = 5;

    [Bound] private Text textNow = null!, textThen = null!;
    [Bound] private Gauge analysebar = null!;
    [Bound] private StatusRows values = null!;
    [Bound] private SceneObject priceGroup = null!, atTop = null!, notYours = null!;
    [Bound] private CostRow cost = null!;
    [Bound] private Button AnalyseBtn = null!;

    public override void Refresh()
    {
        int step = Screen.Record.Analyse;
        bool isTop = step >= Top;
        (textNow.Value, textThen.Value) = (Tell(step), isTop ? "" : $"→ {Tell(step + 1)}");
        analysebar.Amount = ItemStats.AnalyseRate(step) / 100f;
        values.Show(StatusHelper.Instance.GetChipStatusX(Screen.Chip, refbIsMainSubChip: false), StatusHelper.Instance.GetChipStatusX(Screen.Chip, bAddAnalyse: !isTop, refbIsMainSubChip: false));
        (priceGroup.IsOn, atTop.IsOn, AnalyseBtn.SceneObject.IsOn, notYours.IsOn) = (!isTop, isTop, !isTop, !Screen.IsOwned);
        AnalyseBtn.Interactable = !isTop && cost.Show(ChipGrowth.Analysis(Screen.Row, step)) && Screen.IsOwned;
    }

    private static string Tell(int step) => $"{Texts.GetStr("HOME_LEVEL", step)} · {ItemStats.AnalyseRate(step).Percent()}";

    public void OnChipAnalyse() => Net.Send(new AnalyseChipReq { ChipID = Screen.Shown }, _ => Screen.Improved(Improvement.Own));
}
