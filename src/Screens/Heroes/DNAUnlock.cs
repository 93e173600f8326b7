using Varno.Game.Heroes;
using Varno.Screens.Rewards;

namespace Varno.Screens.Heroes;

/// <summary>One line of a recipe: what it says, and what it costs to read it, or to draw it anew.</summary>
public sealed class DNAUnlock : VarnoUIBase
{
    public static readonly ScreenId<DNAUnlock> Id = new("UI_DNAUnlock");

    [Bound] private SkillButton skill = null!;
    [Bound] private Text textCondition = null!, textButton = null!;
    [Bound] private CostRow cost = null!;
    [Bound] private Button analyzeBtn = null!, convertBtn = null!;

    private DNA_TABLE _line = null!;
    private CharacterInfo _hero = null!;

    private NetCharacterDNAInfo? Held => _hero.netDNAInfoDic.GetValueOrDefault(_line.n_SLOT);

    public void Setup(DNA_TABLE line, CharacterInfo hero)
    {
        (_line, _hero) = (line, hero);
        Refresh();
    }

    /// <summary>Only tells about a skill that is lent.</summary>
    public void SetQuickSkillInfoMode(int skillId)
    {
        skill.Setup(skillId, 1, SkillButton.StatusType.DEFAULT);
        (textCondition.Value, cost.SceneObject.IsOn, analyzeBtn.SceneObject.IsOn, convertBtn.SceneObject.IsOn) = ("", false, false, false);
    }

    private void Refresh()
    {
        skill.Setup(Held?.SkillID ?? CharacterInfoDNA.Known(_line), 1, SkillButton.StatusType.DEFAULT);
        bool isOpen = _hero.netInfo!.Star >= _line.n_STAR, isLearned = Held is not null && _line.n_TYPE == 0;
        textButton.Key = Held is null ? "DNA_READ" : "DNA_DRAW_AGAIN";
        textCondition.Value = isOpen ? isLearned ? Texts.GetStr("SKILL_LEARNED") : "" : Texts.GetStr("OPENS_AT_STAR", _line.n_STAR);
        textCondition.Color = Theme.Color(isLearned ? "celadon" : "ember");
        cost.SceneObject.IsOn = !isLearned;
        (analyzeBtn.SceneObject.IsOn, analyzeBtn.Interactable) = (!isLearned, cost.Show(_line.n_COST_ID) && isOpen);
    }

    public void OnClickAnalyze() => Net.Send(new CharacterDNAAnalyzeReq { DNAId = _line.n_ID }, answer =>
    {
        if (answer.CharacterDNAInfo is { PulledSkillID: not 0 } drawn)
            UI.Open(SkillChoiceUI.Id, choice => choice.Setup(drawn.SkillID, drawn.PulledSkillID,
                takes => Net.Send(new ConfirmDNAAnalyzeReq { CharacterId = drawn.CharacterID, SlotId = drawn.SlotID, ConfirmUseNewSkill = (sbyte)(takes ? 1 : 0) }, _ => Read())));
        else Read();
    });

    private void Read()
    {
        if (!Exists(this)) return;
        this.Celebrate(skill.Transform.Position);
        Refresh();
    }

    public void OnClickConvert() => UI.Open(DNAConvert.Id, closed: Refresh);
}
