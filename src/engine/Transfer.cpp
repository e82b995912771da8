/*
 * Runs curl easy handles side by side on one shared multi handle. A transfer takes hold of the
 * shared Exchange when it is made, enters its running list in start() and leaves it in end().
 * moveAll() drives them from its caller's thread: it lets curl work, hands finished results to
 * finish(), then has watch() time out those whose byte count stands still. failure() turns a
 * result code into text.
 */
#include "engine/Transfer.h"

#include <vector>

namespace engine {

// Transfers hold it too, so that they may outlive a run of the program.
struct Transfer::Exchange {
  CURLM* multi = curl_multi_init();
  std::vector<Transfer*> running;
  Exchange() = default;
  Exchange(const Exchange&) = delete;
  ~Exchange() { curl_multi_cleanup(multi); }
};

Transfer::Transfer(const std::string& address, const char* protocols) : handle_(curl_easy_init()) {
  if (!current) current = std::make_shared<Exchange>();
  exchange_ = *current;
  set(CURLOPT_URL, address.c_str());
  set(CURLOPT_PROTOCOLS_STR, protocols);
  set(CURLOPT_NOSIGNAL, 1L);
  set(CURLOPT_QUICK_EXIT, 1L);  // dropping a transfer doesn't wait for a name to be resolved
  if (!authority->empty()) set(CURLOPT_CAINFO, authority->c_str());  // beside the system's own
  set(CURLOPT_PRIVATE, static_cast<void*>(this));
}

Transfer::~Transfer() {
  // The handle has to leave the multi handle before it is cleaned up.
  end();
  curl_easy_cleanup(handle_);
}

void Transfer::start() {
  exchange_->running.push_back(this);
  curl_multi_add_handle(exchange_->multi, handle_);
}

void Transfer::end() {
  // A transfer no longer in the list is left alone, so a second call, such as the destructor's
  // after finish(), removes nothing twice.
  if (std::erase(exchange_->running, this)) curl_multi_remove_handle(exchange_->multi, handle_);
  ended_ = true;
}

double Transfer::moved() const {
  return static_cast<double>(info<curl_off_t>(CURLINFO_SIZE_UPLOAD_T) +
                             info<curl_off_t>(CURLINFO_SIZE_DOWNLOAD_T));
}

void Transfer::watch() {
  const auto now = std::chrono::steady_clock::now();
  const double moved = this->moved();
  // Patience is counted from the last change of the count, or from construction while nothing has
  // moved yet.
  if (std::exchange(moved_, moved) != moved) {
    lastMove_ = now;
  } else if (now - lastMove_ >= std::chrono::seconds(*patience)) {
    finish(CURLE_OPERATION_TIMEDOUT);
  }
}

int Transfer::countRunning() {
  return current ? static_cast<int>((*current)->running.size()) : 0;
}

void Transfer::moveAll(int milliseconds) {
  const std::shared_ptr<Exchange> exchange = *current;
  if (!exchange || exchange->running.empty()) return;
  if (milliseconds > 0) curl_multi_poll(exchange->multi, nullptr, 0, milliseconds, nullptr);
  int count = 0;
  curl_multi_perform(exchange->multi, &count);
  while (const CURLMsg* message = curl_multi_info_read(exchange->multi, &count)) {
    if (message->msg != CURLMSG_DONE) continue;
    Transfer* transfer = nullptr;
    // Read before finish(), since the message doesn't outlive the removal of its handle from the
    // multi handle.
    const CURLcode result = message->data.result;
    curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
    transfer->finish(result);
  }
  // A copy, because watch() may call finish(), whose end() erases from the list being walked.
  const auto running = exchange->running;
  for (Transfer* transfer : running) transfer->watch();
}

// Whoever reads these texts looks for their phrases.
std::string Transfer::failure(CURLcode code) const {
  switch (code) {
    case CURLE_OK:
      return "";
    case CURLE_URL_MALFORMAT:
      return "Malformed address";
    case CURLE_COULDNT_RESOLVE_HOST:
      return "could not resolve host";
    case CURLE_COULDNT_CONNECT:
      return "couldn't connect to host";
    case CURLE_SSL_CONNECT_ERROR:
    case CURLE_PEER_FAILED_VERIFICATION:
    case CURLE_SSL_CACERT_BADFILE:
      return "couldn't connect to host safely: its certificate is not trusted";
    case CURLE_OPERATION_TIMEDOUT:
      // A time still at zero tells which stage was never reached: first the name lookup, then the
      // connection.
      if (info<curl_off_t>(CURLINFO_NAMELOOKUP_TIME_T) == 0) return "Resolving host timed out";
      if (info<curl_off_t>(CURLINFO_CONNECT_TIME_T) == 0) return "couldn't connect to host";
      return "Requesting client timed out";
    case CURLE_SEND_ERROR:
      return "Failed to send data";
    case CURLE_WRITE_ERROR:
      return "Failed to keep so much data";
    default:
      return "Failed to receive data";
  }
}

}  // namespace engine
