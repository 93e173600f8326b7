using Varno.Game.Rooms;
using Varno.Screens.Sparring;

namespace Varno.Screens.Stages;

/// <summary>The choice before a match: three heroes for the season, and the battle begins elsewhere.</summary>
public sealed partial class GoCheckUI
{
    [Bound] private SceneObject pvpBase = null!, seasonBase = null!;
    [Bound] private SeasonMember[] members = [];

    private Action? _chosen;
    private bool _isInRoom;

    private static VarnoBattleServerManager Season => VarnoBattleServerManager.Instance;
    internal bool IsSeason => StageEntry.IsSeason(_stage);

    /// <summary>The first of a team, or 0 while nobody has been chosen for it.</summary>
    private int First => IsSeason ? Season.SeasonCharacterList.Find(hero => hero > 0) : Own.StandbyChara;
    /// <summary>Whose stars and cards are shown.</summary>
    private int Leader => First is > 0 and var first ? first : Own.StandbyChara;

    public void LetChoose(Action chosen, bool isInRoom)
    {
        (_chosen, _isInRoom) = (chosen, isInRoom);
        if (!isInRoom) return;
        // The way home leads through the room, where others wait.
        EnableBackToHometop = false;
        // Nobody sets out from here: the room's owner begins, and only then it costs something.
        free.Get<Text>()!.Key = "SPARRING_TO_ROOM";
        SetEPRatio(epRatio);
    }

    private void GoOnElsewhere()
    {
        PlayUISE(_isInRoom ? SystemSE.CURSOR : SystemSE.GO);
        // All three share the weapons that are in hand now.
        if (IsSeason) (Season.nMainWeaponID, Season.nSubWeaponID) = (Own.MainWeaponID, Own.SubWeaponID);
        Action next = _chosen!;
        closeCB += () => next();
        base.OnClickCloseBtn();
    }

    /// <summary>A team stands where else one hero does.</summary>
    private void ShowTeam()
    {
        (pvpBase.IsOn, seasonBase.IsOn) = (!IsSeason, IsSeason);
        btnGo.Interactable = !IsSeason || Season.CheckSeasonCharacterList();
        if (!IsSeason) return;
        for (int i = 0; i < members.Length; i++) members[i].Setup(i, Season.SeasonCharacterList[i]);
        heroIcon.EnableIsPlayingBadge(false);
    }

    /// <summary>Enter would send away whoever is in the team: as long as somebody is missing there, arrows begin with the next one who isn't. A long list begins with the team, so whoever stands before it may be out of sight.</summary>
    private void LeadToFree()
    {
        if (Season.CheckSeasonCharacterList()) return;
        int next = Choices.FindIndex(Math.Max(0, Choices.IndexOf(Leader)), IsFree);
        if (next < 0) next = Choices.FindLastIndex(IsFree);
        LedTo = Array.Find(scrollRect.SceneObject.GetAllBelow<GoCheckCell>(), cell => scrollRect.IndexOf(cell.Transform) == next)?.SceneObject.GetBelow<Selectable>();

        static bool IsFree(int hero) => Season.CheckSeasonCharacterNum(hero) == 0;
    }

    /// <summary>Takes a hero into the first free place, or out of the team again. True when he has come in.</summary>
    internal bool OnSetCharacter(int cid)
    {
        int place = Season.SeasonCharacterList.IndexOf(cid);
        if (place >= 0)
        {
            OnRemoveCharacter(place);
            return false;
        }
        if ((place = Season.SeasonCharacterList.IndexOf(0)) < 0) return false;
        PlayUISE(SystemSE.PICK);
        Season.SetSeasonHero(place, cid);
        Taken();
        Greet(cid);
        return true;
    }

    internal void OnRemoveCharacter(int place)
    {
        if (Season.SeasonCharacterList[place] == 0) return;
        PlayUISE(SystemSE.PICK);
        Season.SetSeasonHero(place, 0);
        Taken();
    }
}
