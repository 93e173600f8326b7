using Varno.Game.Heroes;

namespace Varno.Screens.Heroes;

/// <summary>Which lines of a recipe came along. Whoever hoped for more may try again.</summary>
public sealed class DNALinkResult : VarnoUIBase
{
    public static readonly ScreenId<DNALinkResult> Id = new("UI_DNALinkResult");

    [Bound] private SkillButton[] skillIconPos = [];
    [Bound] private SceneObject emptyNote = null!;

    private int _hero;

    public void Setup(int hero)
    {
        _hero = hero;
        NetCharacterDNALinkInfo? link = Net.dicCharacter[hero].netDNALinkInfo;
        CharacterInfo? source = link is null ? null : Net.dicCharacter.GetValueOrDefault(link.LinkedCharacterID);
        int[] skills = source is null ? [] : [.. link!.LinkedSlotID.Select(slot => source.netDNAInfoDic.GetValueOrDefault(slot)?.SkillID ?? 0).Where(skill => skill != 0)];
        for (int i = 0; i < skillIconPos.Length; i++)
        {
            skillIconPos[i].SceneObject.IsOn = i < skills.Length;
            if (i < skills.Length) skillIconPos[i].Setup(skills[i], 1, SkillButton.StatusType.DEFAULT);
        }
        emptyNote.IsOn = skills.Length == 0;
    }

    public void OnClickRelink()
    {
        (Callback? closed, closeCB, CloseSE) = (closeCB, null, SystemSE.NONE);
        OnClickCloseBtn();
        UI.Open(DNALink.Id, window => window.Setup(_hero), closed);
    }
}
