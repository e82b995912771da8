/*
 * Keeps the list of running and finished queries and carries each from sending to its callback.
 * Send appends a task and starts its transfer, Process moves the outcome of the transfer into the
 * task, and ProcComplete hands that outcome on. Tasks are found by protocol, and the oldest match
 * wins, so a second query of the same protocol stays hidden behind the first. Tasks are shared
 * pointers because callbacks may change the list while one of them is in use.
 */
#include "protocol/TaskQuery.h"

#include "foundation/Debug.h"
#include "protocol/NetError.h"
#include "protocol/ProcGameNetwork.h"
#include "protocol/ProcGameQuery.h"
#include "protocol/Protocol.h"

namespace tessarine {

void TaskQuery::Init() {
  Clear();
}
void TaskQuery::Close() {
  Clear();
}

// Transfers end with their tasks: a screen that asks again would wait for the old one.
void TaskQuery::Clear() {
  for (const auto& task : *lst) {
    // A finished task already holds its outcome, so only running ones have a transfer to cancel.
    if (task->is_process) ProcGameQuery::Cancel(task->protocol);
  }
  created = std::nullopt;
  lst->clear();
}

void TaskQuery::Send(const std::string& protocol, engine::Arguments arg, SuccessCallback cb) {
  // The task is in the list before Query runs, so whatever is called from there can already find
  // it.
  lst->push_back(std::make_shared<info_task_query>(
      info_task_query{.protocol = protocol, .arg = std::move(arg), .cb = std::move(cb)}));
  Query(*lst->back());
}

void TaskQuery::StartQeury(const std::string& protocol) {
  created = info_task_query{.protocol = protocol};
}
void TaskQuery::InsertArgument(engine::Value argument) {
  created->arg.push_back(std::move(argument));
}
void TaskQuery::InsertCallBack(SuccessCallback cb) {
  created->cb = std::move(cb);
}
void TaskQuery::EndQuery() {
  // StartQeury must have come first, with no Clear since. The task is copied out before the slot
  // is emptied, as Send still needs its parts.
  const info_task_query task = **created;
  created = std::nullopt;
  Send(task.protocol, task.arg, task.cb);
}

void TaskQuery::Query(const info_task_query& task) {
  const std::string& protocol = task.protocol;
  if (protocol == Protocol::slotselect) ProcGameNetwork::QrySelectSlot();
  if (protocol == Protocol::login) ProcGameNetwork::QryLogin();
  if (protocol == Protocol::slotlist) ProcGameNetwork::QrySlotList();
  // InBoxlist needs a number as its first argument and linkReward a text; the other queries ignore
  // their arguments.
  if (protocol == Protocol::InBoxlist) ProcGameNetwork::QryInBoxList(task.arg.at(0).as<std::uint64_t>());
  if (protocol == Protocol::notice_list) ProcGameNetwork::QryNoticeList();
  if (protocol == Protocol::linkReward) ProcGameNetwork::QryLinkReward(task.arg.at(0).as<std::string>());
}

void TaskQuery::Process() {
  // The copy also keeps the tasks alive: after a Clear the loop writes to objects that no lookup
  // finds any more.
  const auto running = *lst;  // handlers of errors may clear the list
  for (const auto& task : running) {
    if (!task->is_process) continue;
    // The order decides: an error comes before an answer, and an answer before the time limit, so
    // one that arrived late still counts.
    if (const auto error = ProcGameQuery::IsError(task->protocol)) {
      // "Could not connect" becomes ERR_CONNECTION_TIMEDOUT, while a text with neither phrase is
      // kept as it is. The search minds upper and lower case.
      const bool unconnected = error->find("Resolving host timed out") != std::string::npos ||
                               error->find("connect") != std::string::npos;
      if (unconnected) Debug::Log("Time Out");
      task->error = unconnected ? NetError::ERR_CONNECTION_TIMEDOUT : *error;
    } else if (ProcGameQuery::IsComplete(task->protocol)) {
      task->success = ProcGameQuery::GetResult(task->protocol);
    } else if (ProcGameQuery::IsTimeOut(task->protocol)) {
      Debug::Log("Time Out");
      ProcGameQuery::Cancel(task->protocol);  // else the next query of the script would get this answer
      task->error = NetError::ERR_CONNECTION_TIMEDOUT;
    } else {
      continue;
    }
    // Reached only with an outcome set; this is what turns IsComplete true.
    task->is_process = false;
  }
  ProcGameNetwork::SendLinks();
}

std::shared_ptr<TaskQuery::info_task_query> TaskQuery::first(const std::string& protocol) {
  for (const auto& task : *lst) {
    if (task->protocol == protocol) return task;
  }
  return nullptr;
}

// False for a missing task too. After a success ProcComplete has removed the task, so neither this
// nor IsError reports it.
bool TaskQuery::IsComplete(const std::string& protocol) {
  const auto task = first(protocol);
  return task && !task->is_process;
}

bool TaskQuery::IsError(const std::string& protocol) {
  const auto task = first(protocol);
  return task && task->error;
}

// An answer that cannot be used leaves its task in the list with an error, for the screen that waits.
void TaskQuery::ProcComplete(const std::string& protocol) {
  const auto task = first(protocol);
  if (!task) return;
  if (task->error) return ProcGameNetwork::Error(protocol, *task->error);
  if (!task->success) return;
  const std::string failure = ProcGameNetwork::Process(protocol, *task->success, task->cb);
  if (failure.empty()) {
    // Erasing by pointer does nothing if the task is gone, and spares a new one of the same
    // protocol. The local pointer keeps the callback alive while it runs.
    std::erase(*lst, task);  // the callback may have dropped it, and sent others
  } else {
    // Without this the task would hold both an answer and an error; now the next ProcComplete
    // takes the error branch.
    task->success.reset();
    task->error = failure;
  }
}

// Sends nothing itself: it only puts the task back to waiting, so that Process asks about its
// protocol again.
void TaskQuery::Restart(const std::string& protocol) {
  const auto task = first(protocol);
  if (!task) return;
  task->is_process = true;
  task->success.reset();
  task->error.reset();
}

std::optional<std::string> TaskQuery::GetSuccess(const std::string& protocol) {
  const auto task = first(protocol);
  return task ? task->success : std::nullopt;
}
SuccessCallback TaskQuery::GetCallBack(const std::string& protocol) {
  const auto task = first(protocol);
  return task ? task->cb : SuccessCallback();
}
std::optional<std::string> TaskQuery::GetError(const std::string& protocol) {
  const auto task = first(protocol);
  if (!task || !task->error) return {};
  // Reading an error takes its task out of the list, unlike GetSuccess. The local pointer keeps
  // the text readable for the return.
  std::erase(*lst, task);
  return task->error;
}

}  // namespace tessarine
