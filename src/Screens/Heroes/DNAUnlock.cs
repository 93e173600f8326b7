using Varno.Game.Heroes;
using Varno.Screens.Rewards;

namespace Varno.Screens.Heroes;

/// <summary>One line of a recipe: what it says, and what it costs to read it, or to draw it anew.</summary>
public sealed class DNAUnlock : VarnoUIBase
{
    public static readonly ScreenId<DNAUnlock> Id = new("UI_DNAUnlock");

    /// <summary>What the window measures while there is something to do, and when it only tells.</summary>
    private const float FullHeight = 726, SmallHeight = 460;

    [Bound] private RectTransform container = null!;
    [Bound] private SkillButton skill = null!;
    [Bound] private Text textCondition = null!, textButton = null!;
    [Bound] private CostRow cost = null!;
    [Bound] private Button analyzeBtn = null!, convertBtn = null!;

    private DNA_TABLE _line = null!;
    private int _hero;
    private bool _hasRead;

    /// <summary>Whoever strikes on after the first reading closes the line, also where he could pay for drawing it anew.</summary>
    public override bool HasDone => _hasRead;

    /// <summary>A new day brings new records.</summary>
    private CharacterInfo Hero => Net.dicCharacter[_hero];
    private NetCharacterDNAInfo? Held => Hero.netDNAInfoDic.GetValueOrDefault(_line.n_SLOT);

    public void Setup(DNA_TABLE line, CharacterInfo hero)
    {
        (_line, _hero) = (line, hero.netInfo!.CharacterID);
        Refresh();
    }

    /// <summary>Only tells about a skill that is lent.</summary>
    public void SetQuickSkillInfoMode(int skillId)
    {
        skill.Setup(skillId, 1, SkillButton.StatusType.DEFAULT);
        (textCondition.Value, cost.SceneObject.IsOn, analyzeBtn.SceneObject.IsOn, convertBtn.SceneObject.IsOn) = ("", false, false, false);
        Resize(SmallHeight);
    }

    protected override void OnEnabled() => RefreshWhenItemsChange();
    protected override void OnReturned()
    {
        if (analyzeBtn.SceneObject.IsOn) Refresh();
    }

    private void Resize(float height) => container.SizeDelta = container.SizeDelta with { Y = height };

    private void Refresh()
    {
        bool isOpen = Hero.netInfo!.Star >= _line.n_STAR, isLearned = Held is not null && _line.n_TYPE == 0, isWaiting = Held is { PulledSkillID: not 0 };
        skill.Setup(Held?.SkillID ?? CharacterInfoDNA.Known(_line), 1, SkillButton.StatusType.DEFAULT, isLearned ? Texts.GetStr("SKILL_LEARNED") : "");
        if (skill.Row is null) skill.Describe(Texts.GetStr("DNA_UNKNOW_NAME"), Texts.GetStr("DNA_UNKNOW_TIP"));
        textButton.Key = Held is null ? "DNA_READ" : isWaiting ? "SKILL_CHOICE" : "DNA_DRAW_AGAIN";
        textCondition.Value = isOpen ? "" : Texts.GetStr("OPENS_AT_STAR", _line.n_STAR);
        Resize(isLearned ? SmallHeight : FullHeight);
        // The one that waits is paid for.
        cost.SceneObject.IsOn = !isLearned && !isWaiting;
        convertBtn.SceneObject.IsOn = cost.SceneObject.IsOn && Data.MATERIAL_TABLE_DICT.TryGetValue(_line.n_COST_ID, out MATERIAL_TABLE? price) && Recipes.Materials(price).Any(part => part.Item == VarnoConst.ITEMID_DNA_POINT);
        cost.Show(_line.n_COST_ID);
        (analyzeBtn.SceneObject.IsOn, analyzeBtn.Interactable) = (!isLearned, isOpen);
    }

    public void OnClickAnalyze()
    {
        // One that was drawn and neither taken nor refused comes before another draw.
        if (Held is { PulledSkillID: not 0 } waiting) Decide(waiting);
        else if (Player.CheckMaterialEnough(_line.n_COST_ID, out int missing)) Read();
        else if (missing == VarnoConst.ITEMID_DNA_POINT) UI.Open(DNAPurchase.Id, closed: Refresh);
        else VarnoGameManager.Instance.ShowConfirmMsg("MATERIAL_NOT_ENOUGH");
    }

    private void Read() => Net.Send(new CharacterDNAAnalyzeReq { DNAId = _line.n_ID }, answer =>
    {
        _hasRead = answer.CharacterDNAInfo is not { PulledSkillID: not 0 };
        if (_hasRead) Show();
        else Decide(answer.CharacterDNAInfo!);
    });

    private void Decide(NetCharacterDNAInfo drawn) => UI.Open(SkillChoiceUI.Id, choice => choice.Setup(drawn.SkillID, drawn.PulledSkillID,
        takes => Net.Send(new ConfirmDNAAnalyzeReq { CharacterId = drawn.CharacterID, SlotId = drawn.SlotID, ConfirmUseNewSkill = (sbyte)(takes ? 1 : 0) }, _ => Show(isNew: takes))));

    private void Show(bool isNew = true)
    {
        if (!Exists(this)) return;
        if (isNew) this.Celebrate(skill.Transform.Position);
        Refresh();
    }

    public void OnClickConvert() => UI.Open(DNAConvert.Id, closed: Refresh);
}
