using Varno.Game.Heroes;

namespace Varno.Screens.Heroes;

/// <summary>A hero's recipe: three known lines, five drawn ones, and those that another hero lends.</summary>
public sealed class CharacterInfoDNA : ShowcasePage<CharacterInfoUI>
{
    [Bound] private SkillButton[] panel1SkillBtnPos = [], panel2SkillBtnPos = [], panel3SkillBtnPos = [];
    [Bound] private CommonIconBase linkedPortrait = null!;
    [Bound] private SceneObject linkedRoot = null!, nothingLent = null!;
    /// <summary>Gold round a recipe of which every line can be read.</summary>
    [Bound] private CanvasGroup fxDNA2 = null!;
    [Bound] private Text connectText = null!;
    [Bound] private Button connectDNA = null!, disconnectDNA = null!;

    private DNA_TABLE[] Lines => [.. Data.DNA_TABLE_DICT.Values.Where(line => line.n_CHARACTER == Screen.Shown).OrderBy(line => line.n_SLOT)];
    private CharacterInfo? Source => Screen.Own?.netDNALinkInfo is { LinkedCharacterID: > 0 and var id } ? Net.dicCharacter.GetValueOrDefault(id) : null;

    public override void Refresh()
    {
        DNA_TABLE[] lines = Lines;
        for (int i = 0; i < panel1SkillBtnPos.Length; i++) ShowLine(panel1SkillBtnPos[i], lines.FirstOrDefault(line => line.n_SLOT == i + 1));
        for (int i = 0; i < panel2SkillBtnPos.Length; i++) ShowLine(panel2SkillBtnPos[i], lines.FirstOrDefault(line => line.n_SLOT == RecipeLines.Known + i + 1));
        ShowWhole(Screen.Own?.netDNAInfoDic.Count == RecipeLines.All);
        ShowLent();
    }

    private void ShowWhole(bool isWhole)
    {
        const float Wait = 0.5f, Rise = 1.5f;
        if (fxDNA2.SceneObject.IsOn == isWhole) return;
        fxDNA2.SceneObject.IsOn = isWhole;
        Tweens.CancelOwner(fxDNA2);
        fxDNA2.Alpha = 0;
        if (isWhole) fxDNA2.TweenAlpha(1, Rise).Delay(Wait);
    }

    private void ShowLine(SkillButton button, DNA_TABLE? line)
    {
        NetCharacterDNAInfo? held = line is null ? null : Screen.Own?.netDNAInfoDic.GetValueOrDefault(line.n_SLOT);
        bool wantsStar = held is null && Screen.Star < line?.n_STAR, isReady = held is null && line is not null && !wantsStar && Screen.Own is not null;
        button.Setup(held?.SkillID ?? Known(line), 1, held is not null ? SkillButton.StatusType.UNLOCKED : SkillButton.StatusType.LOCKED,
            isReady ? Texts.GetStr("DNA_RESEARCH_READY") : wantsStar ? $"★{line!.n_STAR}" : "", line?.n_ID ?? 0, line is null || Screen.Own is null ? null : OpenLine);
        if (button.Row is null) button.Describe(Texts.GetStr("DNA_UNKNOW_NAME"), "");
        button.EnableRedDot(isReady && Player.CheckMaterialEnough(line!.n_COST_ID, out _));
    }

    /// <summary>Known lines show what they will be, drawn ones don't.</summary>
    internal static int Known(DNA_TABLE? line) => line is { n_TYPE: 0 } ? Data.RANDOMSKILL_TABLE_DICT.GetValueOrDefault(line.n_GROUP)?.n_SKILL ?? 0 : 0;

    private void ShowLent()
    {
        CharacterInfo? source = Source;
        List<sbyte> lent = source is null ? [] : Screen.Own!.netDNALinkInfo!.LinkedSlotID;
        (linkedRoot.IsOn, disconnectDNA.SceneObject.IsOn, connectDNA.Interactable) = (source is not null, source is not null, Screen.Own is not null);
        connectText.Key = source is null ? "DNA_BORROW" : "DNA_RELINK_BTN";
        if (source is not null) linkedPortrait.SetupCharacter(source.netInfo!, marks: false);
        nothingLent.IsOn = true;
        for (int i = 0; i < panel3SkillBtnPos.Length; i++)
        {
            int skill = i < lent.Count ? source!.netDNAInfoDic.GetValueOrDefault(lent[i])?.SkillID ?? 0 : 0;
            panel3SkillBtnPos[i].SceneObject.IsOn = skill != 0;
            if (skill == 0) continue;
            nothingLent.IsOn = false;
            panel3SkillBtnPos[i].Setup(skill, 1, SkillButton.StatusType.UNLOCKED, "", skill, id => UI.Open(DNAUnlock.Id, window => window.SetQuickSkillInfoMode(id)));
        }
    }

    private void OpenLine(int id) => UI.Open(DNAUnlock.Id, window => window.Setup(Data.DNA_TABLE_DICT[id], Screen.Own!), closed: Screen.Refresh);

    public void OnClickLinkDNA() => UI.Open(DNALink.Id, window => window.Setup(Screen.Shown), closed: Screen.Refresh);
    public void OnClickBuildList() => UI.Open(SkillPoolUI.Id, window => window.Setup([.. Lines.Where(line => line.n_TYPE == 1).Select(line => line.n_GROUP)]));
    public void OnClickDisconnectDNA() => CommonUIHelper.ConfirmForGood("DNA_UNLINK_TIP", () => Net.Send(new CharacterDNALinkReq { CharacterId = Screen.Shown }, _ => Screen.Refresh()));
    public void OnClickRules() => UI.Open(CommonScrollMsgUI.Id, window => window.Setup(Texts.GetStr("COMMON_RULE"), Texts.GetStr("RULE_DNA")));
}
