using System.Globalization;
using System.Numerics;

namespace Varno.AssetBuilder;

/// <summary>Turns the words of a script into its commands.</summary>
internal sealed class ScriptSteps(StageContext stage, StageRoom room)
{
    private const float LongestWalk = 5, Arrives = 0.1f;
    /// <summary>Lessons stand below the fight, between stick and buttons.</summary>
    private const float LessonX = 260, LessonY = -308;

    /// <summary>What a hero can be told to do; some are for foes, too.</summary>
    private static readonly string[] Acts = ["PlayCharge1", "PlayCharge2", "Skill0", "Skill1", "Dash", "UnDash", "UnRide", "Telopout", "DisableWeapon", "SetFly", "UnSetFly", "OnActive", "OffActive"];
    /// <summary>Numbers that other things use; in a script nothing follows from them.</summary>
    private static readonly HashSet<STAGE_CTRL_EVENT> Idle =
    [
        STAGE_CTRL_EVENT.CTRL_NONE, STAGE_CTRL_EVENT.CTRL_SPAWN_ENEMY, STAGE_CTRL_EVENT.CTRL_SYNC_HP, STAGE_CTRL_EVENT.CTRL_ENEMY_ACTION, STAGE_CTRL_EVENT.CTRL_PLAYER_DIRECT, STAGE_CTRL_EVENT.CTRL_MOVE_RLRELEASE,
        STAGE_CTRL_EVENT.CTRL_MOVE_CHECK, STAGE_CTRL_EVENT.CTRL_MOVE_DASH_RIGHT, STAGE_CTRL_EVENT.CTRL_MOVE_DASH_LEFT, STAGE_CTRL_EVENT.CTRL_PET_ACTION, STAGE_CTRL_EVENT.CTRL_MAX_NUM,
    ];

    /// <summary>Keys that a script presses for the hero.</summary>
    private static readonly Dictionary<string, STAGE_CTRL_EVENT> Keys = new(StringComparer.Ordinal)
    {
        ["RIGHT"] = STAGE_CTRL_EVENT.CTRL_MOVE_RIGHT, ["LEFT"] = STAGE_CTRL_EVENT.CTRL_MOVE_LEFT, ["DOWN"] = STAGE_CTRL_EVENT.CTRL_MOVE_DOWN, ["JUMP"] = STAGE_CTRL_EVENT.CTRL_MOVE_JUMP, ["DASH"] = STAGE_CTRL_EVENT.CTRL_MOVE_DASH,
        ["SHOOT"] = STAGE_CTRL_EVENT.CTRL_MOVE_ATKBTN, ["SKILL0"] = STAGE_CTRL_EVENT.CTRL_MOVE_SKILL0, ["SKILL1"] = STAGE_CTRL_EVENT.CTRL_MOVE_SKILL1,
    };

    private float _wait;
    /// <summary>The key whose picture the script shows.</summary>
    private string _key = "";
    /// <summary>The step that leads past what follows.</summary>
    private StageCtrlInsTruction? _skip;

    public StageCtrlDataSL Record { get; } = new();

    public void Add(STAGE_CTRL_EVENT command, float first = 0, float second = 0, float time = 0, string text = "")
    {
        Record.StageCtrlInsTructions.Add(new() { tStageCtrl = (int)command, fWait = _wait, nParam1 = first, nParam2 = second, fTime = time, sMsg = text });
        _wait = 0;
    }

    /// <summary>The next step comes so many seconds later.</summary>
    public void Wait(float seconds) => _wait += seconds;

    /// <summary>One line: a word of stage files, or a command by its own name with its fields.</summary>
    public void Add(StageLine line, int word = 0)
    {
        switch (line[word])
        {
            case "wait": Wait(line.Get(word + 1)); break;
            case "talk":
                SkipKnown(5);
                Hold();
                Add(STAGE_CTRL_EVENT.CTRL_SHOW_MSG, stage.Names.Dialog(line, word + 1));
                Free();
                break;
            case "hint": Add(STAGE_CTRL_EVENT.CTRL_SHOW_TIMEHINTMESSAGE, time: line.Get(word + 2, 4), text: stage.Names.Text(line, word + 1)); break;
            case "lesson": Lesson(line, word); break;
            case "teach":
                Add(STAGE_CTRL_EVENT.CTRL_CHECK_STAGECLEARED);
                Hold();
                Add(STAGE_CTRL_EVENT.CTRL_RUN_TUTO, stage.Names.Steps(line, word + 1));
                Free();
                break;
            case "hold": Hold(); break;
            case "free": Free(); break;
            case "first" or "later" or "both": Part(line, word); break;
            case "key": ShowKey(line.Count > word + 1 ? stage.Names.Lesson(line, word + 1) : ""); break;
            case "press" when !Keys.ContainsKey(line[word + 1]): throw line.Fault(word + 1, $"there is no key {line[word + 1]}: {string.Join(", ", Keys.Keys)}");
            case "press": Add(Keys[line[word + 1]], time: line.Get(word + 2, 0)); break;
            case "warn": Add(STAGE_CTRL_EVENT.CTRL_SHOW_WARING, line.Get(word + 1, 1)); break;
            case "call": Add(STAGE_CTRL_EVENT.CTRL_EVENT_CALL, stage.Called(room, line, word + 1)); break;
            case "camera": Look(line, word); break;
            case "walk": Add(line[word + 2] == "left" ? STAGE_CTRL_EVENT.CTRL_MOVE_LEFTPOS : STAGE_CTRL_EVENT.CTRL_MOVE_RIGHTPOS, StageContext.Foot(room.Find(line, word + 1)).X, time: LongestWalk); break;
            case "music": Add(STAGE_CTRL_EVENT.CTRL_PLAY_BGM, text: Rest(line, word)); break;
            case "effect" when line[word + 2] == "at":
                Vector2 spot = StageContext.Foot(room.Find(line, word + 3));
                Add(STAGE_CTRL_EVENT.CTRL_PLAY_FX, spot.X, spot.Y, text: line[word + 1]);
                break;
            case "effect": Add(STAGE_CTRL_EVENT.CTRL_PLAY_FX, text: Rest(line, word)); break;
            case "hero":
                Vector2 at = StageContext.Foot(room.Find(line, word + 2));
                Add(STAGE_CTRL_EVENT.CTRL_CREATE_NPCPLAYER_TO_OBJ, text: Text($"{line.Get(word + 1)},{line.After("with", 0)},0,{at.X},{at.Y},{line.After("as", 1)},{(line.Has("against") ? 1 : 0)}"));
                break;
            case "go":
                Vector2 to = StageContext.Foot(room.Find(line, word + 2));
                Add(STAGE_CTRL_EVENT.CTRL_MOVE_OBJ_TO_OBJ, time: line.Get(word + 3, LongestWalk), text: Text($"{line.Get(word + 1)},0,{to.X},{to.Y},1,{(line.Has("flies") ? 0 : 1)}"));
                break;
            case "turn": Add(STAGE_CTRL_EVENT.CTRL_SET_OBJ_DIR, text: Text($"{line.Get(word + 1)},0,{(line[word + 2] switch { "left" => 1, "right" => 0, _ => throw line.Fault(word + 2, "it turns left or right") })}")); break;
            case "act" when !Acts.Contains(line[word + 2].Split('/')[0]): throw line.Fault(word + 2, $"nobody knows how to {line[word + 2]}: {string.Join(", ", Acts)}");
            case "act": Add(STAGE_CTRL_EVENT.CTRL_SET_OBJ_ACT, time: line.Get(word + 1), text: line[word + 2].Replace('/', ',')); break;
            case "until":
                Vector2 goal = StageContext.Foot(room.Find(line, word + 1));
                Add(STAGE_CTRL_EVENT.CTRL_OBJ_TO_OBJ, 0, goal.X, text: Text($"{goal.Y}"));
                break;
            default:
                if (!Enum.TryParse(line[word], out STAGE_CTRL_EVENT command) || int.TryParse(line[word], out _) || Idle.Contains(command)) throw line.Fault(word, $"scripts know no \"{line[word]}\"");
                Add(command);
                StageFieldValues.Set(Record.StageCtrlInsTructions[^1], line, word + 1);
                break;
        }
    }

    /// <summary>For whoever has never won the stage. With "waits" nobody moves until he has read it.</summary>
    private void Lesson(StageLine line, int word)
    {
        bool waits = line.Has("waits");
        Add(STAGE_CTRL_EVENT.CTRL_CHECK_STAGECLEARED);
        if (waits) Hold();
        Add(STAGE_CTRL_EVENT.CTRL_SHOW_DRAGONBONE, LessonX, LessonY, text: Text($"{stage.Names.Lesson(line, word + 1)},{stage.Names.Dialog(line, word + 2)},{(waits ? 1 : 0)}"));
        if (waits) Free();
    }

    /// <summary>Instead of the one before; an empty name only ends that.</summary>
    private void ShowKey(string name)
    {
        if (_key.Length > 0) Add(STAGE_CTRL_EVENT.CTRL_CLOSE_DRAGONBONE, text: _key);
        _key = name;
        if (_key.Length > 0) Add(STAGE_CTRL_EVENT.CTRL_SHOW_DRAGONBONE, LessonX, LessonY, text: _key);
    }

    /// <summary>
    /// Whoever has cleared the stage isn't told its story again, unless he wants to be: the next steps are passed over.
    /// Hard stages count as known from the beginning, but some have words of their own: those are told until that stage itself is cleared.
    /// </summary>
    public void SkipKnown(int steps)
    {
        bool hard = stage.Plan.FullName.EndsWith("_e2", StringComparison.Ordinal);
        Add(STAGE_CTRL_EVENT.CTRL_CHECK_STAGECLEARED, Record.StageCtrlInsTructions.Count + 2 + steps, hard ? 1 : 0);
    }

    /// <summary>"first" begins what only those see who come for the first time, "later" what all others do instead, "both" what follows.</summary>
    private void Part(StageLine line, int word)
    {
        if (line[word] == "first" != _skip is null) throw line.Fault(word, "a script parts by: first, perhaps later, both");
        StageCtrlInsTruction? before = _skip;
        _skip = null;
        if (line[word] != "both")
        {
            Add(line[word] == "first" ? STAGE_CTRL_EVENT.CTRL_CHECK_STAGECLEARED : STAGE_CTRL_EVENT.CTRL_GOTO_STEP);
            _skip = Record.StageCtrlInsTructions[^1];
        }
        // Steps are counted from 1.
        before?.nParam1 = Record.StageCtrlInsTructions.Count + 1;
    }

    /// <summary>Nobody moves or gets hurt while the player has something to read or to see.</summary>
    private void Hold()
    {
        Add(STAGE_CTRL_EVENT.CTRL_LOCK_INPUT);
        Add(STAGE_CTRL_EVENT.CTRL_LOCK_ALLENEMY);
    }

    private void Free()
    {
        Add(STAGE_CTRL_EVENT.CTRL_UNLOCK_ALLENEMY);
        Add(STAGE_CTRL_EVENT.CTRL_UNLOCK_INPUT);
    }

    /// <summary>The picture is black before the next step.</summary>
    public void Darken(float time)
    {
        Hold();
        Add(STAGE_CTRL_EVENT.CTRL_PLAY_FX, text: "ShowExplodeBlack");
        _wait = time;
    }

    public void Lighten()
    {
        Add(STAGE_CTRL_EVENT.CTRL_PLAY_FX, text: "CloseExplodeBlack");
        Free();
    }

    /// <summary>The camera goes to a place, and alone back to the hero. The next step finds it there.</summary>
    private void Look(StageLine line, int word)
    {
        bool returns = line.Count == word + 1;
        float time = line.Get(word + 2, 1);
        Hold();
        if (returns) Add(STAGE_CTRL_EVENT.CTRL_MOVE_CAMERA, time: time, text: "1");
        else
        {
            Vector2 half = StageContext.View / 2, lowest = new Vector2(room.X, room.Y) + half, highest = new Vector2(room.Right, room.Top) - half;
            Vector2 to = Vector2.Clamp(StageContext.Foot(room.Find(line, word + 1)), lowest, highest);
            Add(STAGE_CTRL_EVENT.CTRL_CAMERA_NOFOLLOW);
            Add(STAGE_CTRL_EVENT.CTRL_MOVE_CAMERA, to.X, to.Y, time);
        }
        _wait += time + Arrives;
        if (!returns) return;
        Add(STAGE_CTRL_EVENT.CTRL_CAMERA_FOLLOW);
        Free();
    }

    private static string Text(FormattableString text) => text.ToString(CultureInfo.InvariantCulture);
    private static string Rest(StageLine line, int word) => string.Join(',', line.Words.Skip(word + 1).Where(w => w != ","));
}
