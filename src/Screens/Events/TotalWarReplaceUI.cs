using Varno.Screens.Stages;

namespace Varno.Screens.Events;

/// <summary>A battle has been won by somebody, or with a weapon, whose last battle counts already. The player chooses which of them stays.</summary>
public sealed class TotalWarReplaceUI : VarnoUIBase
{
    public static readonly ScreenId<TotalWarReplaceUI> Id = new("UI_TotalWarReplace");

    [Bound] private FrontQuestion fresh = null!;
    [Bound] private FrontQuestion[] old = [];
    [Bound] private SceneObject NewRecord = null!, newIsBetter = null!, oldIsBetter = null!;

    private Action _decided = null!;

    public override bool IsSerious => true;

    /// <param name="decided">What counts now, the server knows best.</param>
    public void Setup(NetTWBattleRecord record, List<NetTWStageRecord> kept, Action decided)
    {
        _decided = decided;
        // Nobody can leave the question open: until it is answered neither battle can be worked with.
        _EscapeEvent = EscapeEvent.NONE;
        fresh.Show(record);
        List<NetTWBattleRecord> shared = [.. kept.SelectMany(front => front.TWBattleRecords)
            .Where(r => r.UseCharacter?.CharacterID == record.UseCharacter?.CharacterID || r.UseMainWeapon?.WeaponID == record.UseMainWeapon?.WeaponID)];
        for (int i = 0; i < old.Length; i++) old[i].Show(shared.ElementAtOrDefault(i));
        newIsBetter.IsOn = record.Score > shared.Sum(r => (long)r.Score);
        oldIsBetter.IsOn = !newIsBetter.IsOn;
        NewRecord.IsOn = kept.Find(front => front.StageType == record.StageType) is { TWBattleRecords: { Count: > 0 } battles } && battles.TrueForAll(b => b.Score < record.Score);
    }

    public void OnConfirmReplace() => Answer(1, SystemSE.OK);
    public void OnCloseReplace() => Answer(0, SystemSE.WINDOW_CLOSE);

    private void Answer(sbyte takes, SystemSE sound)
    {
        if (IsLock) return;
        CloseSE = sound;
        Net.Send(new TotalWarRecordReplaceReq { Replaced = takes }, _ => _decided());
        OnClickCloseBtn();
    }
}

/// <summary>One of the battles between which the player chooses.</summary>
public sealed class FrontQuestion : Component
{
    [Bound] private CommonIconBase playericonroot = null!, mainweaponroot = null!;
    [Bound] private Text textFront = null!, RecordScoreText = null!, RecordTimeText = null!;

    internal void Show(NetTWBattleRecord? battle)
    {
        SceneObject.IsOn = battle is not null;
        if (battle is null) return;
        EventRecords.ShowHero(playericonroot, battle.UseCharacter);
        EventRecords.ShowWeapon(mainweaponroot, battle.UseMainWeapon, CommonIconBase.WeaponEquipType.Main);
        textFront.Value = Data.STAGE_TABLE_DICT.Values.FirstOrDefault(s => s.n_TYPE == battle.StageType) is { } stage ? StageTexts.Name(stage) : "";
        RecordScoreText.Value = battle.Score.Grouped();
        RecordTimeText.Value = DateTimeHelper.FromEpochLocalTime(battle.BattleTime).ToFullDateString();
    }
}
