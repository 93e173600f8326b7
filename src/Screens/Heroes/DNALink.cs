using Varno.Game.Heroes;

namespace Varno.Screens.Heroes;

/// <summary>Chooses the hero who lends drawn lines of a recipe. Each line comes along by chance, more likely with a special item.</summary>
public sealed class DNALink : VarnoUIBase
{
    public static readonly ScreenId<DNALink> Id = new("UI_DNALink");

    [Bound] private LoopScroll scrollRectCharacter = null!;
    [Bound] private DNALinkCharacterUnit characterUnitRef = null!;
    [Bound] private DNALinkSkillUnit[] skillUnits = [];
    [Bound] private CostRow cost = null!;
    [Bound] private SceneObject noSource = null!, lines = null!;
    [Bound] private Text linkLabel = null!, note = null!;
    [Bound] private Button linkButton = null!;

    private readonly HashSet<sbyte> _helped = [];
    // Ids, since a new day brings new records. 0 for no source.
    private int _hero, _chosen;
    private int[] _sources = [];

    private NetCharacterDNALinkInfo? Link => Net.dicCharacter[_hero].netDNALinkInfo;
    private int LinkedNow => Link?.LinkedCharacterID ?? 0;

    public void Setup(int hero)
    {
        _hero = hero;
        _sources = [.. Net.dicCharacter.Values.Where(other => other.netDNAInfoDic.Keys.Any(slot => slot > RecipeLines.Known)).Select(other => other.netInfo?.CharacterID ?? 0).Where(id => id != 0 && id != hero)];
        // Chosen once: scrolling the present source out of sight and back must not begin anew.
        _chosen = _sources.Contains(LinkedNow) ? LinkedNow : 0;
        (noSource.IsOn, lines.IsOn) = (_sources.Length == 0, _sources.Length > 0);
        scrollRectCharacter.Fill(characterUnitRef.SceneObject, _sources.Length);
        Refresh();
    }

    protected override void OnEnabled() => RefreshWhenItemsChange();
    protected override void OnReturned() => Refresh();

    internal void Show(CommonIconBase icon, SceneObject mark, int index)
    {
        icon.SetupCharacterForPlayerInfo(Net.dicCharacter[_sources[index]], index, Choose);     // nobody is improved here, so without red marks
        icon.EnableIsPlayingBadge(BorrowerFrom(_sources[index]) is not null);
        mark.IsOn = _sources[index] == _chosen;
    }

    /// <summary>Everybody lends to one other at most.</summary>
    private static CharacterInfo? BorrowerFrom(int source) => Net.dicCharacter.Values.FirstOrDefault(other => source != 0 && other.netDNALinkInfo?.LinkedCharacterID == source);

    private void Choose(int index)
    {
        _chosen = _sources[index] == _chosen ? 0 : _sources[index];
        _helped.Clear();
        scrollRectCharacter.Refresh();
        Refresh();
    }

    internal void Help(sbyte slot)
    {
        if (!_helped.Remove(slot)) _helped.Add(slot);
        Refresh();
    }

    private void Refresh()
    {
        NetCharacterDNAInfo[] lines = [.. (Net.dicCharacter.GetValueOrDefault(_chosen)?.netDNAInfoDic.Values ?? Enumerable.Empty<NetCharacterDNAInfo>()).Where(line => line.SlotID > RecipeLines.Known).OrderBy(line => line.SlotID)];
        for (int i = 0; i < skillUnits.Length; i++)
        {
            skillUnits[i].SceneObject.IsOn = i < lines.Length;
            if (i < lines.Length) skillUnits[i].Setup(lines[i], _helped.Contains((sbyte)lines[i].SlotID));
        }
        CharacterInfo? user = _chosen == LinkedNow ? null : BorrowerFrom(_chosen);
        // Whoever tries again with the same one isn't asked, so he reads here what it costs him.
        bool givesUp = _chosen != 0 && _chosen == LinkedNow && Link!.LinkedSlotID.Count > 0;
        note.Value = user is not null ? Texts.GetStr("DNA_LENDS_TO", Tables.GetHeroName(user.netInfo!.CharacterID)) : givesUp ? Texts.GetStr("DNA_LINK_TIP_CHANGE_TARGET") : "";
        linkLabel.Key = _chosen != 0 && _chosen == LinkedNow ? "DNA_RELINK_BTN" : "DNA_LINK_BTN";
        cost.Show(_chosen == 0 ? [] : _helped.Count == 0 ? [(VarnoConst.ITEMID_DNA_POINT, VarnoConst.DNA_IMPORT_COST)]
            : [(VarnoConst.ITEMID_DNA_POINT, VarnoConst.DNA_IMPORT_COST), (VarnoConst.ITEMID_DNA_SP_ITEM, _helped.Count)]);
        linkButton.Interactable = _chosen != 0 && user is null;
    }

    /// <summary>Another source takes the place of the present one only after a question. The special items go with the link alone.</summary>
    public void OnClickDNALink()
    {
        if (Player.GetItemValue(VarnoConst.ITEMID_DNA_SP_ITEM) < _helped.Count) ItemDetails.ShowNeeded(VarnoConst.ITEMID_DNA_SP_ITEM, _helped.Count);
        else if (!cost.IsEnough) UI.Open(DNAPurchase.Id, closed: Refresh);
        else if (LinkedNow != 0 && LinkedNow != _chosen) CommonUIHelper.ConfirmForGood("DNA_LINK_TIP_CHANGE_TARGET", Borrow);
        else Borrow();
    }

    private void Borrow() => Net.Send(new CharacterDNALinkReq { CharacterId = _hero, BeLinkCharacterId = _chosen, UseSPItemSlotId = [.. _helped] }, _ =>
    {
        if (!Exists(this)) return;
        // Whoever waits for the end of the borrowing also hears of what comes after another try.
        Callback? closed = closeCB;
        CloseSE = SystemSE.NONE;
        OnClickCloseBtn();
        UI.Open(DNALinkResult.Id, result => result.Setup(_hero), closed);
    });

    public void OnClickConvertDNA() => UI.Open(DNAConvert.Id, closed: Refresh);
}

public sealed class DNALinkCharacterUnit : ScrollIndexCallback
{
    [Bound] private CommonIconBase portraitIcon = null!;
    [Bound] private SceneObject selectionTick = null!;

    public override void ScrollCellIndex(int idx) => SceneObject.GetAbove<DNALink>()?.Show(portraitIcon, selectionTick, idx);
}

/// <summary>A line that may be lent, with its chance; a press adds a special item.</summary>
public sealed class DNALinkSkillUnit : Component
{
    [Bound] private SkillButton skillButton = null!;
    [Bound] private Text percentText = null!;
    [Bound] private SceneObject helpedMark = null!;

    private sbyte _slot;

    public void Setup(NetCharacterDNAInfo line, bool isHelped)
    {
        _slot = (sbyte)line.SlotID;
        skillButton.Setup(line.SkillID, 1, SkillButton.StatusType.DEFAULT);
        percentText.Value = (RecipeLines.Chance(line.SlotID, isHelped, VarnoConst.Of) / 100).Percent();
        percentText.Color = Theme.Color(isHelped ? "gold" : "porcelain");
        helpedMark.IsOn = isHelped;
    }

    public void OnHelp() => SceneObject.GetAbove<DNALink>()!.Help(_slot);
}
