using Varno.Game.Guild;

namespace Varno.Screens.GuildWorks;

/// <summary>Lists the guild's fires that help in a stage, beside the button that was touched.</summary>
public sealed class GuildBuffFloatInfoUI : CommonFloatUIBase
{
    public static readonly ScreenId<GuildBuffFloatInfoUI> Id = new("UI_GuildBuffFloatInfo");

    private const int Visible = 3, Frame = 108, LineHeight = 122;

    [Bound] private LoopScroll _scrollRect = null!;
    [Bound] private GuildBuffFloatInfoCell _scrollCell = null!;

    public void Setup(List<PowerPillarInfoData> fires, Vector3 place)
    {
        Setup(place);
        RefreshGuildBuffList(fires);
    }

    public void RefreshGuildBuffList(List<PowerPillarInfoData> fires)
    {
        if (fires.Count == 0) OnClickCloseBtn();
        else
        {
            _content.SizeDelta = _content.SizeDelta with { Y = Frame + LineHeight * Math.Min(Visible, fires.Count) };
            _scrollRect.Show(_scrollCell, fires);
        }
    }
}

public sealed class GuildBuffFloatInfoCell : ListCell<PowerPillarInfoData>
{
    [Bound] private OreLine ore = null!;
    [Bound] private Countdown textTime = null!;

    protected override void Show(PowerPillarInfoData fire)
    {
        ore.Show(fire.OreInfo!);
        textTime.Begin(TemUtility.DateToUnixTime(fire.ExpireTime));
    }
}
