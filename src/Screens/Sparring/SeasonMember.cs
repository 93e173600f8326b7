using Varno.Screens.Heroes;
using Varno.Screens.Stages;

namespace Varno.Screens.Sparring;

/// <summary>A place in the season team, with the hero who has it.</summary>
public sealed class SeasonMember : Component
{
    [Bound] private ModelFigure figure = null!;
    [Bound] private Text textName = null!;
    [Bound] private SceneObject free = null!, btnRemove = null!;

    private int _place;

    public void Setup(int idx, int cid)
    {
        _place = idx;
        CHARACTER_TABLE? hero = Tables.GetCharacterTable(cid);
        bool isChoice = SceneObject.GetAbove<GoCheckUI>() is not null;
        figure.SceneObject.IsOn = hero is not null;
        btnRemove.IsOn = hero is not null && isChoice;
        free.IsOn = hero is null;
        textName.Value = hero is null ? Texts.GetStr("SEASON_FREE_PLACE") : Tables.GetHeroName(hero.n_ID);
        // Who is chosen tries the weapon; on the season's page they pose.
        figure.act = isChoice ? HeroAct.Stand : HeroAct.Pose;
        if (hero is not null) figure.Show(cid, Net.playerInfo.netPlayerInfo!.MainWeaponID);
    }

    public void OnRemoveCharacter() => SceneObject.GetAbove<GoCheckUI>()?.OnRemoveCharacter(_place);
}
