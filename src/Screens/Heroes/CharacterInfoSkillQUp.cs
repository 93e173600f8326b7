using Varno.Game.Heroes;
using Varno.Screens.Rewards;

namespace Varno.Screens.Heroes;

/// <summary>Raises an active skill by several levels at once, as many as the player can pay for and may have.</summary>
public sealed class CharacterInfoSkillQUp : VarnoUIBase
{
    public static readonly ScreenId<CharacterInfoSkillQUp> Id = new("UI_CharacterInfo_SkillQUp");

    [Bound] private SkillButton skill = null!;
    [Bound] private AmountChooser amount = null!;
    [Bound] private CostRow cost = null!;
    [Bound] private Text qlvcondition = null!;
    [Bound] private Button GoQuickSkillUp = null!;

    private NetCharacterSkillInfo _record = null!;
    private int _skillId, _first;

    public void Setup(NetCharacterSkillInfo record) => Offer(record, 1);

    /// <param name="first">How many levels are chosen before the player says anything: none any more once some were paid for.</param>
    private void Offer(NetCharacterSkillInfo record, int first)
    {
        (_record, _first) = (record, first);
        _skillId = HeroSkills.Active(Data.CHARACTER_TABLE_DICT[record.CharacterID], record.Slot);
        int most = Most();
        amount.Setup(0, most, Math.Min(first, most), Show);
    }

    /// <summary>Whoever had too few points or coppers may have found some.</summary>
    protected override void OnEnabled() => RefreshWhenItemsChange();
    protected override void OnReturned() => Offer(_record, Math.Max(_first, amount.Amount));

    private SKILL_TABLE? Row => Data.SKILL_TABLE_DICT.GetValueOrDefault(_skillId);

    /// <summary>How many levels the player can pay for and may have.</summary>
    internal int Most()
    {
        int most = 0, cap = HeroSkills.Cap(Player.GetExpTable(), _record.Slot, Row);
        while (_record.Level + most < cap && SkillLevels.Price(Data.EXP_TABLE_DICT, _record.Level, _record.Level + most + 1, out int points, out int coppers)
            && points <= Player.GetSkillPoint() && coppers <= Player.GetCoppers()) most++;
        return most;
    }

    private void Show(int levels)
    {
        int target = _record.Level + levels;
        skill.Setup(_skillId, target, SkillButton.StatusType.DEFAULT, $"{_record.Level} → {target}");
        SkillLevels.Price(Data.EXP_TABLE_DICT, _record.Level, Math.Max(target, _record.Level + 1), out int points, out int coppers);
        cost.Show([(VarnoConst.ITEMID_SKILL_POINT, points)], coppers);
        EXP_TABLE? wanted = Data.EXP_TABLE_DICT.Values.FirstOrDefault(row => HeroSkills.Cap(row, _record.Slot, Row) >= Math.Max(target, _record.Level + 1));
        cost.SceneObject.IsOn = wanted is not null;
        qlvcondition.Value = wanted is null ? Texts.GetStr("SKILL_AT_TOP") : wanted.n_ID > Player.GetLV() ? Texts.GetStr("RESTRICT_PLAYER_RANK", wanted.n_ID) : "";
        GoQuickSkillUp.Interactable = levels > 0;
    }

    public void OnQSkillUp()
    {
        if (amount.Amount == 0) return;
        PlayUISE(SystemSE.OK);
        Net.Send(new CharacterUpgradeSkillReq { CharacterId = _record.CharacterID, SkillSlot = _record.Slot, TargetSkillLevel = (sbyte)(_record.Level + amount.Amount) }, answer =>
        {
            if (!Exists(this) || answer.CharacterSkillInfo is not { } record) return;
            Offer(record, 0);
            // Where nothing more can be paid for, the window has done its work.
            this.Celebrate(skill.Transform.Position, ended: Most() == 0 ? OnClickCloseBtn : null);
        });
    }
}
