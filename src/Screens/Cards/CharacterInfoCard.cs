using Varno.Game.Weapons;
using Varno.Screens.Heroes;

namespace Varno.Screens.Cards;

/// <summary>The cards that a hero carries.</summary>
public sealed class CharacterInfoCard : ShowcasePage<CharacterInfoUI>
{
    [Bound] private CardGroupView view = null!;
    [Bound] private Button BtnEquip = null!, BtnInfo = null!, BtnClearSet = null!, BtnDeploy = null!;

    private CardGroup Group => CardGroup.OfHero(Screen.Shown);

    protected override void OnCreated() => view.Listen(Refresh, OnOpenCardEquip);

    public override void Refresh()
    {
        EquipHelper.Instance.ResetCardEquipCharInfo();
        bool isOwn = Screen.Own is not null;
        view.Show(Group, Screen.Star, isOwn);
        BtnEquip.Interactable = isOwn && view.IsOpen;
        BtnInfo.Interactable = Group[view.Chosen] is not null;
        (BtnDeploy.Interactable, BtnClearSet.Interactable) = (isOwn, Group.Places.Any(card => card != 0));
    }

    public void OnOpenCardEquip()
    {
        if (BtnEquip.Interactable) UI.Open(CardEquipUI.Id, window => window.Setup(Group, view.Chosen, Equip));
    }

    /// <summary>An empty place takes the number 0.</summary>
    private void Equip(int card) => Net.Send(new EquipCardReq { CharacterID = Screen.Shown, CharacterCardSlot = (sbyte)(view.Chosen + 1), CardSeqID = card }, _ => Screen.Refresh());

    public void OnOpenCardInfoUI()
    {
        if (Group[view.Chosen] is { } card) UI.Open(CardInfoUI.Id, page => page.Setup(card.CardSeqID));
    }

    public void OnShowDeploy() => UI.Open(CardDeployChoiceUI.Id, window => window.Setup(Screen.Shown), closed: Screen.Refresh);

    public void OnClearCurrentAllSetCard() => VarnoGameManager.Instance.ShowCommonMsg("TIP_CARD_UNEQUIPALL", () =>
        Net.Send(new EquipCardDeployReq { CharacterID = Screen.Shown, CardSeqIDList = [.. new int[CardGroup.Size]] }, _ => Screen.Refresh()), null);
}
