using System.Globalization;

namespace Varno.Battle.Tests;

/// <summary>Whoever comes back to a stage finds all of it where the others have it, and from then on it goes the same way.</summary>
public sealed class ComebackTests : BattleFixture
{
    private const string Air = "........................", Ground = "########################", Start = "..@...................E.";

    /// <summary>Stage text, with what moves in it, and where somebody stands who sets it off.</summary>
    private static readonly (string Line, string[] Picture, float X, float Y)[] Moving =
    [
        ("1 lift right 4 in 1.3 rest .7", [".......111..............", Air, Start], 2.5f, 1),
        ("1 path A B in 3 waits", [".......111...A......B...", Air, Start], 8.5f, 4),
        ("1 wheel 8", [".........11.............", Air, Air, ".......11..11...........", Air, "..@......11...........E."], 2.5f, 1),
        ("1 ring A B C D in 8", [".....A......B...........", Air, Air, ".....D.111..C...........", Air, Start], 2.5f, 1),
        ("1 lane right 18 in 6", [".111...111...111........", Air, Start], 2.5f, 1),
        ("1 swing H 30 in 4", ["............H...........", Air, Air, Air, "...........111..........", Air, Start], 2.5f, 1),
        ("1 fades 1 gone 1", ["...........111..........", Air, Start], 2.5f, 1),
        ("1 appears\nA script\n  wait .1\n  call 1", ["...........111..........", Air, "..@....A..............E."], 7.5f, 1),
        ("1 vanishes\nA script\n  wait .1\n  call 1", ["...........111..........", Air, "..@....A..............E."], 7.5f, 1),
        ("1 crumbles .2 back 1", ["......111111111.........", Air, Start], 8.5f, 4),
        ("1 drops after .3", ["...........11...........", Air, Air, Air, Start], 12, 1),
        ("1 cart 5", [Air, "..@....111............E#"], 8.5f, 2),
        ("1 hammer H 60 in 2", ["............H...........", Air, Air, "...........111..........", "..@........111........E."], 2.5f, 1),
        ("1 falls after .3", [Air, "......111111............", Air, Start], 8.5f, 4),
        ("1 crusher down wait 1", ["...........11...........", "...........11...........", Air, Air, Start], 2.5f, 1),
    ];

    /// <summary>Things without solids that move by themselves, and those for which stage texts have no word.</summary>
    private static readonly MapEventEnum[] Still =
    [
        MapEventEnum.NONE, MapEventEnum.TELEPORT, MapEventEnum.PLAYEFFECT, MapEventEnum.MOVETOBYTOUCH, MapEventEnum.ADDFORCE, MapEventEnum.TRANSPARENTBYIN, MapEventEnum.PLAYBGM, MapEventEnum.CAMERA_FOV,
        MapEventEnum.MOVECURVE, MapEventEnum.MOVEREPEATE, MapEventEnum.TRIGGER_SKILL, MapEventEnum.STAGE_ITEM, MapEventEnum.PLAYANIMATION, MapEventEnum.CLOSEOBJCOLLIDER, MapEventEnum.OPENOBJCOLLIDER,
        MapEventEnum.SWITCH_CTRLBTN, MapEventEnum.PLAY_FLAG_MODE, MapEventEnum.CHANGE_WEATHER, MapEventEnum.FLAG_SETTING, MapEventEnum.CALL_EVENT_ID, MapEventEnum.ROTATE_TARGETOBJ, MapEventEnum.SHOW_RANKFX,
        MapEventEnum.SET_OBJ_STATUS, MapEventEnum.ADD_STAGE_QUEST, MapEventEnum.INRANGE_BUFF, MapEventEnum.RIDET_OBJ, MapEventEnum.PERIOD_CALL, MapEventEnum.COUNTDOWN_EVENT, MapEventEnum.RE_CALL_EVENT,
        MapEventEnum.SHOT_ITEM_BULLET, MapEventEnum.COUNTUP_EVENT, MapEventEnum.TRANSPARENTBYIN2, MapEventEnum.MAX_NUM,
    ];

    /// <summary>Plays a stage for a while, or takes over how somebody else's stands, and tells where all solids are a moment later.</summary>
    private (List<string> States, string Places) Run((string Line, string[] Picture, float X, float Y) stage, List<string>? told)
    {
        Restart();
        Prepare();
        string picture = string.Join('\n', Enumerable.Repeat(Air, 10 - stage.Picture.Length).Concat(stage.Picture).Append(Ground).Append(Ground));
        Hero hero = Play(picture, stage.Line + "\nE end");
        (float x, float y) = (hero.Transform.Position.X, hero.Transform.Position.Y);
        if (told is null)
        {
            Put(hero, stage.X, stage.Y + 1);
            Frames(50);
            Put(hero, x, y);
            Frames(50);
        }
        else Frames(23);
        List<string> states = [];
        foreach ((string id, StageSLBase thing) in Fight.Now.Things)
        {
            StateText state = told is null ? new() : new(told[states.Count]);
            thing.Pass(state);
            Assert.True(told is null || state.IsOver, $"{thing.GetType().Name} {id} hasn't heard all");
            states.Add(state.ToString());
        }
        Frames(90);
        return (states, string.Join(' ', Scenes.FindAll<BoxCollider2D>(includeOff: true).Where(box => !box.IsTrigger && box.SceneObject.GetAbove<EventPointBase>() is not null)
            .Select(box => string.Create(CultureInfo.InvariantCulture, $"{box.Bounds.Center.X:0.0},{box.Bounds.Center.Y:0.0},{box.Bounds.Center.Z:0.0}{(box.ComponentEnabled ? "" : " gone")}"))));
    }

    [Fact]
    public void Solids_go_on_as_they_do_for_the_others()
    {
        List<string> wrong = [];
        HashSet<int> tried = [];
        foreach (var stage in Moving)
        {
            (List<string> states, string there) = Run(stage, null);
            foreach (EventPointBase point in Fight.Now.Events)
                if (point is MapObjEvent thing) tried.Add(thing.Data.mapEvent);
            (_, string here) = Run(stage, states);
            if (here != there) wrong.Add($"{stage.Line}: {there} there, {here} here");
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
        // Whoever adds a kind of thing adds a stage above in which it moves, or says here that nothing of it does.
        Assert.Empty(Enum.GetValues<MapEventEnum>().Where(kind => !tried.Contains((int)kind)).Except(Still));
    }
}
