using Varno.Game.Events;
using Varno.Game.Mosaic;
using Varno.Screens.Rewards;

namespace Varno.Screens.Mosaic;

/// <summary>The logs of the Mosaic, and what its last long walk has met.</summary>
public enum RecordGridLogType { Battle = 1, Ability = 2, Random = 3, MultiMove = 4 }

/// <summary>What happened on the Mosaic: battles and searches, practice, surprises; or all that a long walk has met.</summary>
public sealed class DeepRecordLogUI : VarnoUIBase
{
    public static readonly ScreenId<DeepRecordLogUI> Id = new("UI_DeepRecordLog");

    /// <summary>A line of any log.</summary>
    internal readonly record struct Line(int Tile, int Result, int Surprise, int Left, int Time);

    [Bound] private Toggle[] tabs = [];
    [Bound] private SceneObject tabLine = null!;
    [Bound] private RectTransform list = null!;
    [Bound] private LoopScroll scrollRect = null!;
    [Bound] private DeepRecordLogUIUnit prefabUnit = null!;
    [Bound] private SceneObject emptyNote = null!;

    internal List<Line> Lines { get; private set; } = [];

    private static DeepRecordHelper Mosaic => DeepRecordHelper.Instance;

    public void Setup(RecordGridLogType log)
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        tabLine.IsOn = log != RecordGridLogType.MultiMove;
        if (!tabLine.IsOn) list.OffsetMax = list.OffsetMax with { Y = 0 };
        for (int i = 0; i < tabs.Length; i++) tabs[i].SetQuietly(i == (int)log - 1);
        UpdateLog(log);
    }

    public void OnTab(int tab) => UpdateLog((RecordGridLogType)(tab + 1));

    /// <summary>The server is asked only for what is new.</summary>
    private void UpdateLog(RecordGridLogType log)
    {
        switch (log)
        {
            case RecordGridLogType.Battle: Mosaic.RetrieveRecordGridBattleLogReq(() => Show(Mosaic.ListBattleLog.Select(l => new Line(l.GridID, l.Result, 0, 0, l.LogTime)))); break;
            case RecordGridLogType.Ability: Mosaic.RetrieveRecordGridAbilityLogReq(() => Show(Mosaic.ListAbilityLog.Select(l => new Line(l.GridID, 0, 0, 0, l.LogTime)))); break;
            case RecordGridLogType.Random: Mosaic.RetrieveRecordGridRandomLogReq(() => Show(Mosaic.ListRandomLog.Select(l => new Line(l.GridID, 0, l.RandomEventID, l.Count, l.LogTime)))); break;
            case RecordGridLogType.MultiMove: Show(Mosaic.ListMultiMoveLog.Select(l => new Line(l.GridID, l.Result, l.RandomEventID, l.Count, l.LogTime))); break;
        }
    }

    private void Show(IEnumerable<Line> lines)
    {
        if (!Exists(this)) return;
        Lines = [.. lines];
        emptyNote.IsOn = Lines.Count == 0;
        scrollRect.Fill(prefabUnit.SceneObject, Lines.Count);
    }
}

/// <summary>One tile that was challenged, and what came of it.</summary>
public sealed class DeepRecordLogUIUnit : ScrollIndexCallback
{
    private const int Won = 1;

    [Bound] private Image imgHexIcon = null!;
    [Bound] private SceneObject imgWin = null!, imgLose = null!;
    [Bound] private Text textDesc = null!, textLogTime = null!, textRound = null!;
    [Bound] private ItemIconWithAmount[] itemIcons = [];

    public override void ScrollCellIndex(int idx)
    {
        if (SceneObject.GetAbove<DeepRecordLogUI>() is not { } log || idx >= log.Lines.Count) return;
        DeepRecordLogUI.Line line = log.Lines[idx];
        RECORDGRID_TABLE? tile = Data.RECORDGRID_TABLE_DICT.GetValueOrDefault(line.Tile);
        var kind = (RecordGridLatticeType)(tile?.n_TYPE ?? 0);
        bool isFight = kind is RecordGridLatticeType.Battle or RecordGridLatticeType.Explore or RecordGridLatticeType.Hold;
        imgHexIcon.Sprite = Theme.Picture("icons/" + HexCell.IconOf(kind));
        (imgWin.IsOn, imgLose.IsOn) = (isFight && line.Result == Won, isFight && line.Result != Won);
        textDesc.Value = kind switch
        {
            RecordGridLatticeType.Ability => DeepRecordHelper.GetAbilityTip(tile!),
            RecordGridLatticeType.Random => DeepRecordHelper.GetRandomLatticeMsg(line.Surprise),
            _ => DeepRecordHelper.GetCellNameByLatticeType(kind),
        };
        textRound.Value = line.Left > 0 ? Texts.GetStr("RECORD_MOVES_LEFT", line.Left) : "";
        textLogTime.Value = DateTimeHelper.FromEpochLocalTime(line.Time).ToFullDateString();
        itemIcons.ShowPrizes(tile is null || isFight && line.Result != Won ? [] : ExtendDataHelper.Instance.GetListGachaByGroup(tile.n_REWARD));
    }
}
